#include "missions/briefing/daily_boss_stages.h"

#include "engine/templates/register_component.h"
#include "foundation/format.h"
#include "missions/briefing/mission_briefing_screen.h"
#include "model/player/player.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::missions {

REGISTER_COMPONENT(DailyBossStageSelector)

void DailyBossStageSelector::Created() {
    for (int i = 0; i < int(Stages.size()); ++i)
        Listen(Stages[std::size_t(i)]->Object().Get<Button>()->Click, [this, i] {
            model::MissionKey other = mission_;
            other.Stage = i;
            ui::MenuScreensController::GetScreen<MissionBriefingScreen>().SetMission(other);
        });
}

void DailyBossStageSelector::Show(const Briefing& briefing) {
    mission_ = briefing.Mission;
    const model::DailyBossProgress& progress = model::ThePlayer().DailyBossProgress;
    const auto boss = mission_.Kind == BattleType::DailyBossMission ? progress.GetBoss(mission_.Id) : nullptr;
    Object().SetActive(bool(boss));
    Health->SetActive(bool(boss));
    if (!boss) return;

    const float health = progress.GetHealthShare(*boss, mission_.Stage);
    HealthBar->Set(health);
    constexpr float rounding = 0.001f;  // 29 % may be 29.000001 as a float, and must not become 30 %
    HealthLabel->Text = Format("{0}%", int(std::ceil(health * 100 - rounding)));
    WonBefore->SetActive(progress.GetRating(*boss, mission_.Stage) > 0);
    const int open = progress.GetHighestOpenStage(*boss);
    for (int i = 0; i < int(Stages.size()); ++i) {
        StageButton& button = *Stages[std::size_t(i)];
        button.Object().SetActive(i < int(boss->Stages().size()));
        button.Show(i, StateAt(i, open), i == mission_.Stage, "DailyBoss_Difficulty{0}",
                    progress.GetRating(*boss, i));
    }
}

}  // namespace kestrova::missions

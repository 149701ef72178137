#include "base/next_mission.h"

#include "base/recruitment/recruitment_field_screen.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/text/loc.h"

namespace kestrova::base {

void GoToNextMission() {
    auto& player = GameContext::Get<model::Player>();
    if (!player.Army.HasFighters()) return VisitRecruitmentField();
    if (player.Campaign.IsCompleted()) {
        const auto missions = player.Farm.GetMissions();
        if (missions.empty()) return;
        player.Farm.SelectMission({BattleType::FarmMission, missions.front()->Id});
        return player.Farm.InitiateBattle();
    }
    if (!player.Campaign.IsStageCompleted()) return player.Campaign.InitiateBattle();
    player.Campaign.CollectStageReward();
    ui::UIHintController::ShowHint(ui::Loc::GetTranslation("Hints", "StageRewardCollected"));
}

}  // namespace kestrova::base

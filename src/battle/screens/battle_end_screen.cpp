#include "battle/screens/battle_end_screen.h"

#include "analytics/analytic_events.h"
#include "battle/battle_location.h"
#include "battle/field/battle_visualizer.h"
#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattleEndSoldier)
REGISTER_COMPONENT(BattleEndScreen)

static std::string Text(const std::string& key) { return ui::Loc::GetTranslation("Battle", key); }

void BattleEndSoldier::Show(const model::SoldierBattleResultData& soldier) {
    Name->Text = ToText(soldier.FullName);
    Experience->Text = ui::Loc::GetFormattedTranslation("Hints", "ExperienceHint", soldier.ExperienceReward);
    const kestrova::WoundName wound = soldier.Wound->Name();
    State->Text = Text(soldier.IsDead ? "Fallen" : "Wound" + EnumName(wound));
    State->Color = Color::Named(soldier.IsDead ? "red" : wound == WoundName::None ? "green" : "amber");
}

void BattleEndScreen::Created() {
    MenuScreen::Created();
    Listen(ContinueButton->Click, [this] { Finished.Raise(EndStep::Map); });
    Listen(BaseButton->Click, &BattleEndScreen::Back);
    Listen(ReplayButton->Click, [] {
        AnalyticLogger::LogReplay(AnalyticLogger::ReplaySource::AfterAttack);
        GameContext::Get<BattleLocation>().ReplayBattle();
    });
}

/// Everything that was won, and what the mission has opened.
void BattleEndScreen::ShowReward(const BattleResultData& result) {
    const GameConfigProvider rules;
    const std::string& mission = BattleVisualizer::Instance()->CurrentBattle()->Settings().MissionId;
    ui::RewardShowing how{.IsAnimated = true};
    if (result.PlayerBattleResult == BattleResult::Win && !mission.empty()) {
        how.NewMissionTypes = rules.GetNewAvailableMissionTypes(mission);
        how.NewSoldierClasses = rules.GetNewAvailableSoldierClasses(mission);
    }
    Reward->Show(result.Reward, how);
}

void BattleEndScreen::Show() {
    MenuScreen::Show();
    const BattleResultData& result = BattleVisualizer::Instance()->CurrentBattle()->Result;
    const bool isWon = result.PlayerBattleResult == BattleResult::Win;
    Title->Text = Text(EnumName(result.PlayerBattleResult));
    Title->Color = Color::Named(isWon ? "amber" : "red");
    ui::AudioController::PlayUISfx(isWon ? ui::AudioKeys::UISfx::Victory : ui::AudioKeys::UISfx::Defeat);
    ShowReward(result);
    FillRows<BattleEndSoldier>(*Soldiers, SoldierRow, result.PlayerSoldiersStateAfterBattle,
                               [](BattleEndSoldier& row, const auto& soldier) { row.Show(soldier); });
    const auto* const location = GameContext::Find<BattleLocation>();
    ReplayButton->Object().SetActive(location && location->CanReplay());
}

}  // namespace kestrova::battle

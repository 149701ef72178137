#include "battle/screens/battle_visualization_screen.h"

#include "battle/field/battle_visualizer.h"
#include "battle/screens/battle_setup_screen.h"
#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "foundation/constants.h"
#include "model/game_context.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattleSquadHealthBar)
REGISTER_COMPONENT(BattleVisualizationScreen)

using namespace Constants::PlayerPrefsKeys;

static bool IsVip() {
    const auto* const player = GameContext::Find<model::Player>();
    return player && player->VipSubscription().IsActive();
}

static bool HasAutoBattle() {
    const auto* const player = GameContext::Find<model::Player>();
    return player && player->VipSubscription().IsAutoBattleAvailable();
}

bool IsAutoBattleChosen() {
    return HasAutoBattle() &&
           Platform::Get().Preferences->GetBool(model::AuthorizedPlayerPrefs::Key(IS_AUTO_BATTLE));
}

static std::vector<float> SpeedUpMultipliers() {
    return IsVip() ? std::vector{1.5f, 2.4f, 3.3f} : std::vector{1.5f, 2.4f};
}

void BattleSquadHealthBar::Show(const BattleSquad& squad, const std::string& name, Side side) {
    ArmyName->Text = name;
    HealthBar->Color = Color::Named(side == Side::Ours ? "#7FD13B" : "#FF6A4D");
    ShowHealth(squad);
}

void BattleSquadHealthBar::ShowHealth(const BattleSquad& squad) {
    health_ = float(squad.Health()) / float(std::max(squad.MaxHealth(), 1));
    Tweens::Vary(Object(), HealthBar->Fill, health_, [this](float value) { HealthBar->Fill = value; },
                 {.Name = "Health", .Time = LerpTime, .Ease = Ease::OutSine});
}

void BattleVisualizationScreen::Created() {
    MenuScreen::Created();
    Listen(SpeedUpButton->Click, [this] {
        SetSpeed(speedIndex_ + 1);
        Platform::Get().Preferences->SetInt(model::AuthorizedPlayerPrefs::Key(BATTLE_SPEED_MULTIPLIER_INDEX),
                                            speedIndex_);
    });
    Listen(SkipControl->Skipped, [this] { Skipped.Raise(); });
    Listen(AutoBattleButton->Click, [this] {
        const bool isAuto = !BattleVisualizer::Instance()->CurrentBattle()->IsAutoBattle;
        SetAutoBattle(isAuto);
        if (isAuto) ui::UIHintController::ShowHint(ui::Loc::GetTranslation("Difficulty", "PVEAuto"));
    });
}

/// The index of the speed that the player has chosen. A new VIP's first battle runs as fast as the VIP cards promise.
static int ChosenSpeed() {
    platform::Preferences& preferences = *Platform::Get().Preferences;
    const std::string speed = model::AuthorizedPlayerPrefs::Key(BATTLE_SPEED_MULTIPLIER_INDEX);
    const std::string wasVip = model::AuthorizedPlayerPrefs::Key("HasFoughtAsVip");
    const int fastest = int(SpeedUpMultipliers().size()) - 1;
    if (IsVip() && !preferences.GetBool(wasVip)) preferences.SetInt(speed, fastest);
    preferences.SetBool(wasVip, IsVip());
    return std::clamp(preferences.GetInt(speed), 0, fastest);
}

void BattleVisualizationScreen::ApplyPreferences() {
    SetSpeed(ChosenSpeed());
    SetAutoBattle(IsAutoBattleChosen());
}

void BattleVisualizationScreen::SetSpeed(int index) {
    const std::vector<float> speeds = SpeedUpMultipliers();
    speedIndex_ = index % int(speeds.size());
    BattleVisualizer::Instance()->SetSpeedUpMultiplier(speeds[std::size_t(speedIndex_)]);
    SpeedUpValue->Text = ui::Loc::GetTranslation("Battle", "SpeedName" + std::to_string(speedIndex_));
}

void BattleVisualizationScreen::SetAutoBattle(bool isAuto) {
    BattleVisualizer::Instance()->CurrentBattle()->IsAutoBattle = isAuto;
    if (HasAutoBattle())
        Platform::Get().Preferences->SetInt(model::AuthorizedPlayerPrefs::Key(IS_AUTO_BATTLE), isAuto);
    AutoBattleMark->Object().SetActive(isAuto);
}

bool BattleVisualizationScreen::TakeBackKey() {
    if (BattleSetupScreen::CanLeaveBattle()) ui::CommonPopupManager::Instance()->ShowApplicationQuitPopup();
    return true;
}

constexpr float fadeTime = 0.2f;

void BattleVisualizationScreen::FadeOut() { FadeTo(*RectOf(*Root), 0, {.Time = fadeTime}); }

void BattleVisualizationScreen::Show() {
    MenuScreen::Show();
    RectOf(*Root)->Alpha = 0;
    FadeTo(*RectOf(*Root), 1, {.Time = fadeTime});
    Battle& battle = *BattleVisualizer::Instance()->CurrentBattle();
    AutoBattleButton->Object().SetActive(HasAutoBattle() && battle.Preparation());
    SkipControl->Object().SetActive(battle.Settings().IsReplay());
    whileShown_ = {};
    ShowHealthOf(battle.PlayerSquad(), battle.PlayerSquad().Name, BattleSquadHealthBar::Side::Ours);
    ShowHealthOf(battle.OpponentSquad(),
                 battle.WavesCount() < 2
                     ? battle.OpponentSquad().Name
                     : ui::Loc::GetFormattedTranslation("Battle", "WaveNameTemplate", battle.CurrentWave(),
                                                        battle.WavesCount()),
                 BattleSquadHealthBar::Side::Theirs);
}

/// Shows the squad's health in the bar on its side of the battlefield: attackers on the left, defenders on the right.
void BattleVisualizationScreen::ShowHealthOf(BattleSquad& squad, const std::string& name,
                                             BattleSquadHealthBar::Side side) {
    BattleSquadHealthBar& bar = squad.Camp == Camp::Attacker ? *AttackerHealthBar : *DefenderHealthBar;
    bar.Show(squad, name, side);
    whileShown_ += squad.HealthChanged.Connect([&bar, &squad] { bar.ShowHealth(squad); });
}

}  // namespace kestrova::battle

#include "battle/screens/battle_setup_screen.h"

#include "analytics/analytic_events.h"
#include "battle/battle_location.h"
#include "battle/field/battle_visualizer.h"
#include "engine/templates/register_component.h"
#include "foundation/timers/runnable.h"
#include "model/player/player.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/overlays/progress_hud.h"
#include "ui/show/dialogs.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattleSetupButton)
REGISTER_COMPONENT(BattleSetupScreen)

using enum BattlePreparationMode;

namespace {

struct ConsumableOfMode {
    BattleConsumableName Name;
    const char *Title, *UnavailableHint;
};
ConsumableOfMode ConsumableOf(BattlePreparationMode mode) {
    switch (mode) {
        case AirStrike: return {BattleConsumableName::AirStrike, "AirStrikes", "Hint25"};
        case Reanimation: return {BattleConsumableName::Resurrection, "ReanimationUnits", "Hint24"};
        case Healing: return {BattleConsumableName::Healing, "AidKits", "Hint23"};
        default:
            throw ArgumentError(Format("There is no consumable for a battle preparation mode {0}", mode));
    }
}

PreparationModes& Modes() { return *PreparationModes::Instance(); }

std::string Text(const char* group, const char* key) { return ui::Loc::GetTranslation(group, key); }

}  // namespace

void BattleSetupButton::Created() {
    Listen(Object().Get<Button>()->Click, [this] { Tapped.Raise(Mode); });
}

void BattleSetupButton::Show(const BattleConsumable& consumable, bool isSelected) {
    Value->Text = consumable.CanConsume() || !consumable.CanRefill()
                      ? std::to_string(consumable.Stock.CurrentCount)
                      : "+";
    Highlight->Object().SetActive(isSelected);
}

void BattleSetupScreen::Created() {
    MenuScreen::Created();
    Listen(FightButton->Click, &BattleSetupScreen::Fight);
    Listen(BackButton->Click, &BattleSetupScreen::Back);
    for (const auto& each : Root->GetAllBelow<BattleSetupButton>(Inactive::Included))
        Listen(each->Tapped, &BattleSetupScreen::Choose);
}

void BattleSetupScreen::Show() {
    MenuScreen::Show();
    battle_ = BattleVisualizer::Instance()->CurrentBattle();
    wave_ = battle_->PlayerSquad().ConsumableValueChanged.Connect([this] { ShowState(); });
    wave_ += Modes().ModeSwitched.Connect([this] { ShowState(); });
    Wave->Text = ui::Loc::GetFormattedTranslation("Battle", "WaveNameTemplate", battle_->CurrentWave(),
                                                  battle_->WavesCount());
    BeginPreparation();
}

void BattleSetupScreen::BeginPreparation() {
    const auto timer = battle_->Preparation()->Timer();
    if (timer) Timer->Show(timer, ui::TimeSpanStringFormat::ShortCoupleTimeComponent);
    else Timer->Hide();
    Modes().Begin(battle_);
}

void BattleSetupScreen::Hide() {
    Modes().End();
    Timer->Hide();
    wave_ = {};
    MenuScreen::Hide();
}

void BattleSetupScreen::ShowState() {
    Tip->Text = Modes().Tip();
    for (const auto& each : Root->GetAllBelow<BattleSetupButton>(Inactive::Included))
        each->Show(battle_->PlayerSquad().Consumable(ConsumableOf(each->Mode).Name),
                   each->Mode == Modes().CurrentMode());
}

/// A second tap leads back to the orders.
void BattleSetupScreen::Choose(BattlePreparationMode mode) {
    if (!Modes().IsActive()) return;
    if (mode == Modes().CurrentMode()) return Modes().SwitchTo(AttackSettings);
    const ConsumableOfMode what = ConsumableOf(mode);
    const BattleConsumable& consumable = battle_->PlayerSquad().Consumable(what.Name);
    const bool canStrikeElsewhere = mode == AirStrike && battle_->PlayerSquad().AirStrikeTarget();
    if (consumable.CanConsume() || canStrikeElsewhere) Modes().SwitchTo(mode);
    else if (consumable.CanRefill()) OfferRefill(mode);
    else ui::UIHintController::ShowHint(Text("Hints", what.UnavailableHint), Color::Named("red"));
}

void BattleSetupScreen::OfferRefill(BattlePreparationMode mode) {
    const ConsumableOfMode what = ConsumableOf(mode);
    const Price price = Price::FromMoney(battle_->PlayerSquad().Consumable(what.Name).RefillPrice);
    const std::string message = ui::Loc::GetFormattedTranslation("Battle", "RefillConsumableMessage",
                                                                 Text("Battle", what.Title), price.Formatted);
    ui::ShowPriceConfirmationDialog({.Title = Text("Battle", "RefillConsumableTitle"), .Message = message},
                                    price, [=, this](ui::DialogResult result) {
                                        if (result != ui::DialogResult::Yes) return;
                                        AnalyticLogger::LogInBattleSkillRefresh(EnumName(mode));
                                        GameContext::Get<model::Player>().Resources.PayPrice(price);
                                        battle_->Preparation()->Refill(what.Name);
                                        Modes().SwitchTo(mode);
                                    });
}

void BattleSetupScreen::Fight() {
    if (!IsActive()) return;
    Modes().End();
    Timer->Hide();
    ui::ProgressHUD::Instance()->Show();
    StartRoutine([this]() -> Routine {
        co_await Until([] { return !BattleVisualizer::Instance()->IsSoldiersArrangementInProgress(); });
        battle_->ContinueBattle();
    });
}

void BattleSetupScreen::Back() {
    const auto leave = [] { GameContext::Get<BattleLocation>().LeaveBattle(); };
    ui::ShowOptions(Text("Battle", "LeaveBattleTitle"), Text("Battle", "LeaveBattleMessage"),
                    {.Shorthand = Text("PopupConfirm", "YesButton"), .Action = leave},
                    {.Shorthand = Text("PopupConfirm", "NoButton"), .Button = "button_red"}, {});
}

}  // namespace kestrova::battle

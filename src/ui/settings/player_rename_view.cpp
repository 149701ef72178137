#include "ui/settings/player_rename_view.h"

#include "analytics/analytic_events.h"
#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/show/dialogs.h"
#include "ui/show/hints.h"
#include "ui/show/progress.h"
#include "ui/text/input_validation.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::ui {

REGISTER_COMPONENT(PlayerRenameView)

constexpr const char *settings = "PopupSettings", *questions = "PopupConfirm";

static void ShowWrongName() { ShowHint("WrongNameSpecified", "red"); }

static void Validate(std::string name) {
    // Removes blanks at the end of the name. The server removes blanks at the start, and double blanks.
    name.erase(name.find_last_not_of(' ') + 1);
    if (name.empty()) return ShowWrongName();
    model::ThePlayer().Name.Validate(name);
    BlockInputUntilAnswer();
}

static void Rename(const std::string& name, Money price) {
    using namespace AnalyticLogger;
    if (price != Money()) {
        LogCoinsSpent(CoinsSpentReason::ArmyRename, price.Real);
        LogHardCurrency(EnumName(CurrencySourceItemId::ArmyRename), -price.Real,
                        CurrencySourceCategory::Special, Screen::Settings);
    }
    LogArmyRename(price == Money() ? RenameType::Free : RenameType::Paid, price.Real);
    model::ThePlayer().Name.Change(name);
    BlockInputUntilAnswer();
}

void PlayerRenameView::Created() { Listen(StartRenameButton->Click, &PlayerRenameView::AskForName); }

void PlayerRenameView::Enabled() {
    model::Player* const player = GameContext::Find<model::Player>();
    if (!player) return;  // no player in a developer's test of this view
    ShowName();
    ListenWhileEnabled(player->Name.Validated, &PlayerRenameView::Name_Validated);
    ListenWhileEnabled(player->Name.Changed, &PlayerRenameView::ShowName);
}

void PlayerRenameView::ShowName() { NameLabel->Text = model::ThePlayer().Name.Value(); }

void PlayerRenameView::AskForName() const {
    ShowInputPopup({.Title = Loc::GetTranslation(settings, "ChangeNameTitle"),
                    .Message = Loc::GetTranslation(settings, "ChangeNameMessage"),
                    .ButtonText = Loc::GetTranslation(settings, "ChangeNameButton"),
                    .Limit = UIInputValidation::MaxLength,
                    .Validate = UIInputValidation::Validate},
                   Validate);
}

/// Asks the player to confirm the name from the server's answer, because the server may have corrected his input.
void PlayerRenameView::Name_Validated(const ValidateNameResult& result) const {
    const std::string name = result.ResultName;
    if (name.empty()) return ShowWrongName();
    const Money price = model::ThePlayer().Name.NameChangePrice();
    const char* const message = price == Money() ? "FirstChangeArmyNameText" : "ChangeArmyNameText";
    ShowPriceConfirmationDialog(
        {.Title = Loc::GetTranslation(questions, "ChangeArmyNameTitle"),
         .Message = Loc::GetFormattedTranslation(questions, message, EscapeMarkup(name)),
         .ButtonText = Loc::GetTranslation(questions, "YesButton"),
         .Picture = "AccountSign"},
        Price::FromMoney(price), [name, price](DialogResult agreed) {
            if (agreed == DialogResult::Yes) Rename(name, price);
        });
}

}  // namespace kestrova::ui

#include "soldier_ui/stats/soldier_info_presenter.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/asset_names.h"
#include "foundation/constants.h"
#include "foundation/game/player_reward.h"
#include "foundation/rounding.h"
#include "model/army/soldier_utils.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "soldier_ui/soldier_actions.h"
#include "soldier_ui/stats/soldier_stats_presenter.h"
#include "ui/show/dialogs.h"
#include "ui/show/hints.h"
#include "ui/show/payment.h"
#include "ui/show/progress.h"
#include "ui/show/skills.h"
#include "ui/text/loc.h"

namespace kestrova::soldier_ui {

using ui::Loc::GetTranslation;

REGISTER_COMPONENT(SoldierInfoPresenter)
REGISTER_COMPONENT(SoldierSettingsPresenter)

using model::ThePlayer;

void SoldierInfoPresenter::Created() {
    Listen(TrainingButton->Click, [this] { OpenTraining(*soldier_); });
    Listen(LevelingButton->Click, [this] { OpenLevelUp(*soldier_); });
}

void SoldierInfoPresenter::SetSoldier(const std::shared_ptr<model::Soldier>& soldier) {
    soldier_ = soldier;
    const auto refresh = [this] { Refresh(); };
    changes_ = soldier->Updated.Connect(refresh);
    changes_ += soldier->FreeTrainingUsed.Connect(refresh);
    changes_ += ThePlayer().Army.EvolutionUpdated.Connect(refresh);
    // Another soldier may have left the gym, so that there is a free place.
    changes_ += ThePlayer().Army.SoldierStatusChanged.Connect(refresh);
    changes_ += ThePlayer().Resources.MoneyUpdated.Connect([this] { ShowBadges(); });
    changes_ += ThePlayer().Resources.SoldierExperienceUpdated.Connect([this] { ShowBadges(); });
    Refresh();
}

void SoldierInfoPresenter::ResetSoldier() {
    changes_.Disconnect();
    soldier_.reset();
}

static bool CanBePromoted(const model::SoldierData& soldier) {
    return !model::SoldierUtils::HasNextLevel(soldier) &&
           GameConfigProvider().IsGradeUpAvailable(soldier.Grade);
}

void SoldierInfoPresenter::Refresh() const {
    const model::SoldierData& soldier = soldier_->Data();
    Identity->Show(soldier);
    const GameConfigProvider rules;
    const bool canGrow = CanTrainOrLevelUp(*soldier_);
    TrainingButton->Object().SetActive(canGrow);
    LevelingButton->Object().SetActive(canGrow);
    TrainingButton->Object().Get<Sprite>()->IsGrey = soldier_->IsTrainingMaxLevel();
    TrainingCount->Text =
        Format("{0}/{1}", soldier.Training->CurrentTrainingLevel, rules.GetMaxTrainingNumber(soldier.Level));
    const int maxLevel = rules.GetMaxLevelForGrade(soldier.Grade);
    const int start = rules.GetExperience(soldier.Level), next = rules.GetExperience(soldier.Level + 1);
    CurrentLevel->Text = std::to_string(soldier.Level);
    MaxLevel->Text = Format("{0} {1}", GetTranslation("PopupTraining", "MAX"), maxLevel);
    LevelProgress->Object().SetActive(soldier.Level != maxLevel);
    const bool isPromotion = CanBePromoted(soldier);
    LevelingButton->Object().Get<Sprite>()->IsGrey = soldier.Level == maxLevel && !isPromotion;
    LevelingCaption->Text = GetTranslation("PopupTraining", isPromotion ? "RankUpPopupTitle" : "LevelUp");
    LevelProgress->Set(soldier.Level == maxLevel ? 1
                                                 : float(soldier.Experience - start) / float(next - start));
    ShowBadges();
}

void SoldierInfoPresenter::ShowBadges() const {
    const GameConfigProvider rules;
    const model::SoldierData& soldier = soldier_->Data();
    // No badge for a promotion while another evolution is running: it would cost gold.
    LevelingBadge->SetActive((CanBePromoted(soldier) && !IsEvolutionActive()) ||
                             model::SoldierUtils::CanBuyNextLevel(soldier));
    TrainingBadge->SetActive(!soldier_->IsTrainingMaxLevel() && HasPlaceToTrain(*soldier_) &&
                             (soldier_->HasFreeTrainings() ||
                              ui::CanPay(rules.GetTrainingPrice(soldier.Training->NextTrainingLevel()))));
}

void SoldierSettingsPresenter::Created() {
    Listen(ResetTrainingButton->Click, &SoldierSettingsPresenter::ResetTrainings);
    Listen(SellSoldierButton->Click, &SoldierSettingsPresenter::Sell);
}

/// The key of a hint that says why the soldier's trainings can't be reset now. Null if they can.
static const char* ReasonAgainstReset(const model::Soldier& soldier) {
    if (soldier.Data().NextTrainingNumber == 1) return "NoTrainingsToReset";
    if (soldier.State() == SoldierState::Training) return "TrainigInProgressCannotReset";
    if (soldier.State() == SoldierState::Healing) return "HealingInProgressCannotReset";
    if (GetRunningEvolution(soldier.Id())) return "EvolutionInProgressCannotReset";
    return nullptr;
}

void SoldierSettingsPresenter::ResetTrainings() {
    if (const char* const reason = ReasonAgainstReset(*soldier_)) return ui::ShowHint(reason);
    constexpr const char* preference = Constants::PlayerPrefsKeys::FIRST_TRAIN_RESET;
    const Price price = ThePlayer().Army.GetTrainingsResetPrice(soldier_->Id());
    // The text for the first reset says that it is free. Also checks the price, since the player may have used the free
    // reset on another device.
    const bool isFirst = price.IsZero() && Platform::Get().Preferences->GetString(preference).empty();
    const ui::Question question{
        .Title = GetTranslation("MilitaryBase", "ResetTrainingPopupTitle"),
        .Message = GetTranslation("MilitaryBase",
                                  isFirst ? "FirstResetTrainingPopupText" : "ResetTrainingPopupText"),
        .ButtonText = GetTranslation("PopupConfirm", "YesButton"),
        .Picture = Constants::Sprites::ICON_TRAIN};
    const auto answer = [self = Handle(this), id = soldier_->Id()](ui::DialogResult result) {
        if (result != ui::DialogResult::Yes) return;
        Platform::Get().Preferences->SetString(preference, preference);
        model::Army& army = ThePlayer().Army;
        if (self)
            self->answer_ = army.SoldierTrainingsReseted.Once(
                [](const model::Soldier& soldier) { ui::ShowTrainingPopup(soldier.Id()); });
        army.ResetSoldiersTraining(id);
        ui::BlockInputUntilAnswer();
    };
    ui::ShowPriceConfirmationDialog(question, price, answer);
}

void SoldierSettingsPresenter::Sell() {
    if (ThePlayer().Army.Soldiers().size() == 1) return ui::ShowHint("CantSellLastTrooper", "red");
    const model::SoldierData& soldier = soldier_->Data();
    const Money refund = GameConfigProvider().GetSoldierSellRefund(
        soldier.Grade, soldier.Level, soldier.Training->CurrentTrainingLevel,
        RoundToInt(ThePlayer().StrongBox.DayIncomeCash()));
    ui::ShowActionConfirmationForRewardDialog(
        {.Title = GetTranslation("PopupConfirm", "WarningTitle"),
         .Message = GetTranslation("PopupConfirm", "RetireSoldierDescription"),
         .ButtonText = GetTranslation("MilitaryBase", "RetireSoldierButton"),
         .IsCaution = true,
         .Picture = "QuitSign"},
        {.Money = refund}, [id = soldier.Id](ui::DialogResult result) {
            if (result != ui::DialogResult::Yes) return;
            ThePlayer().Army.SellSoldier(id);
            ui::BlockInputUntilAnswer();
        });
}

}  // namespace kestrova::soldier_ui

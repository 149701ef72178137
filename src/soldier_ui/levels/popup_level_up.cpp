#include "soldier_ui/levels/popup_level_up.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "soldier_ui/evolution/popup_evolution_in_progress.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/payment.h"
#include "ui/show/progress.h"
#include "ui/show/skills.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::soldier_ui {

using ui::Loc::GetFormattedTranslation;

REGISTER_COMPONENT(PopupLevelUp)
REGISTER_COMPONENT(PopupGradeUp)

static model::Army& PlayersArmy() { return GameContext::Get<model::Player>().Army; }

void ShowGains(ui::SoldierStatsView& view, const model::AbstractSoldierData& soldier, SoldierGrade gradeAfter,
               int levelAfter) {
    using enum BaseParameter;
    const GameConfigProvider rules;
    const auto now = rules.GetBaseParameters(soldier.Class, soldier.Grade, soldier.Level);
    const auto after = rules.GetBaseParameters(soldier.Class, gradeAfter, levelAfter);
    const auto gain = [&](BaseParameter parameter) { return after.At(parameter) - now.At(parameter); };
    const int health = rules.GetMaxHealth(soldier.HealthPoints);
    view.Health->UpdateBaseParameter(health,
                                     rules.GetMaxHealth(soldier.HealthPoints + gain(HealthPoints)) - health);
    view.Attack->UpdateBaseParameter(soldier.Attack, gain(Attack));
    view.Defense->UpdateBaseParameter(soldier.Defense, gain(Defense));
    view.Accuracy->UpdateBaseParameter(soldier.Accuracy, gain(Accuracy));
}

void PopupLevelUp::Created() {
    Popup::Created();
    Listen(LevelUpButton->Object().Get<Button>()->Click, [this] {
        ui::WhenAffordable(PriceOfLevel(), [id = soldier_->Id()] {
            ui::ShowProgress();
            PlayersArmy().LevelUpSoldier(id);
        });
    });
}

void PopupLevelUp::Setup(const std::shared_ptr<model::Soldier>& soldier) {
    soldier_ = soldier;
    const model::SoldierData& data = soldier->Data();
    SetCaption(GetFormattedTranslation("PopupTraining", "LevelUpPopupTitle", data.Level + 1));
    MaxLevel->Text = GetFormattedTranslation("PopupTraining", "LevelUpPopupMaxLevelLabel",
                                             GameConfigProvider().GetMaxLevelForGrade(data.Grade));
    LevelUpButton->Show(PriceOfLevel());
    Experience->UpdateView(data.Experience, data.Grade);
    ShowGains(*Stats, data, data.Grade, data.Level + 1);
    answers_ = PlayersArmy().LevelUpSucceded.Connect(this, &PopupLevelUp::Army_LevelUpSucceeded);
}

Price PopupLevelUp::PriceOfLevel() const {
    const model::SoldierData& soldier = soldier_->Data();
    return {PriceType::SoldierExperience,
            GameConfigProvider().GetExperience(soldier.Level + 1) - soldier.Experience};
}

void PopupLevelUp::Army_LevelUpSucceeded() {
    ui::HideProgress();
    AudioController::PlayUISfx(AudioKeys::UISfx::LevelUp);
    const GameConfigProvider rules;
    const model::SoldierData& soldier = soldier_->Data();
    if (soldier.Level < rules.GetMaxLevelForGrade(soldier.Grade)) return Setup(soldier_);
    if (rules.IsGradeUpAvailable(soldier.Grade)) ui::ShowGradeUpPopup(soldier.Id);
    Hide();
}

void PopupLevelUp::Hide() {
    answers_.Disconnect();
    Popup::Hide();
}

void PopupGradeUp::Created() {
    Popup::Created();
    Listen(RankUpButton->Click, [this] { StartEvolution({.SoldierId = soldier_->Id()}); });
    Listen(InstantRankUpButton->Object().Get<Button>()->Click, [this] {
        const Price price = Price::FromMoney(GameConfigProvider().GetGradeUpPrice(soldier_->Data().Grade));
        ui::WhenAffordable(price, [id = soldier_->Id()] {
            ui::ShowProgress();
            PlayersArmy().InstantlyGradeUpSoldier(id);
        });
    });
}

void PopupGradeUp::Setup(const std::shared_ptr<model::Soldier>& soldier) {
    soldier_ = soldier;
    const model::SoldierData& data = soldier->Data();
    const GameConfigProvider rules;
    SetCaption(ui::Loc::GetTranslation("PopupTraining", "RankUpPopupTitle"));
    Level->Text = std::to_string(data.Level);
    RankUpDuration->Text = ToFormattedString(rules.GetSoldierGradeUpTime(data.Grade),
                                             ui::TimeSpanStringFormat::ShortCoupleTimeComponentTrimmed);
    InstantRankUpButton->Show(Price::FromMoney(rules.GetGradeUpPrice(data.Grade)));
    ShowGains(*Stats, data, Next(data.Grade), data.Level);
    const auto close = [this] {
        ui::HideProgress();
        Hide();
    };
    answers_ = PlayersArmy().GradeUpSucceded.Connect(close);
    answers_ += PlayersArmy().EvolutionUpdated.Connect(close);
}

void PopupGradeUp::Hide() {
    answers_.Disconnect();
    Popup::Hide();
}

}  // namespace kestrova::soldier_ui

namespace kestrova::ui {

template <class T>
static void Open(int soldierId) {
    const auto soldier = GameContext::Get<model::Player>().Army.GetSoldier(soldierId);
    const auto popup = PopupManager::GetPopup<T>();
    if (!popup || !soldier) return;
    popup->Setup(soldier);
    popup->Show();
}

void ShowLevelUpPopup(int soldierId) { Open<soldier_ui::PopupLevelUp>(soldierId); }
void ShowGradeUpPopup(int soldierId) { Open<soldier_ui::PopupGradeUp>(soldierId); }

}  // namespace kestrova::ui

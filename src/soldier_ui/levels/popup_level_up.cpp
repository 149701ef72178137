#include "soldier_ui/levels/popup_level_up.h"

#include "base/slots/growth_effects.h"
#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "model/army/soldier_utils.h"
#include "soldier_ui/evolution/popup_evolution_in_progress.h"
#include "soldier_ui/soldier_actions.h"
#include "soldier_ui/stats/soldier_stats_presenter.h"
#include "ui/popups/popup_manager.h"
#include "ui/rewards/card_effects.h"
#include "ui/show/payment.h"
#include "ui/show/progress.h"
#include "ui/show/skills.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::soldier_ui {

using model::SoldierUtils::HasNextLevel;
using ui::Loc::GetFormattedTranslation;

REGISTER_COMPONENT(PopupLevelUp)
REGISTER_COMPONENT(PopupGradeUp)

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

/// False after a login that brought an army without this soldier, or another player's army.
static bool IsInArmy(const std::shared_ptr<model::Soldier>& soldier) {
    return PlayersArmy().GetSoldier(soldier->Id()) == soldier;
}

void PopupLevelUp::Created() {
    Popup::Created();
    Listen(LevelUpButton->Object().Get<Button>()->Click, [this] {
        ui::RunIfAffordable(PriceOfLevel(), [id = soldier_->Id()] {
            PlayersArmy().LevelUpSoldier(id);
            ui::BlockInputUntilAnswer();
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
    whileShown_ = PlayersArmy().LevelUpSucceded.Connect(this, &PopupLevelUp::Army_LevelUpSucceeded);
    // A login may bring a new level if the answer to the purchase was lost.
    whileShown_ += PlayersArmy().Updated.Connect([this] {
        if (IsInArmy(soldier_) && HasNextLevel(soldier_->Data())) Setup(soldier_);
        else Hide();
    });
}

void PopupLevelUp::ShowExample() {
    Setup(PlayersArmy().Soldiers().front());
    Show();
}

Price PopupLevelUp::PriceOfLevel() const {
    return {PriceType::SoldierExperience, model::SoldierUtils::GetPriceOfNextLevel(soldier_->Data())};
}

/// Animates the number of a new level: it shrinks from a large size, with a flash.
static void AnimateNewLevel(SceneObject& number) {
    constexpr float from = 2.2f;
    // Quick taps buy more than three levels a second, and as many flashes can cause seizures.
    const bool isFlashing = bool(number.FindChild("flash_ordinary"));
    if (!isFlashing) ui::PlayBurst(number, {.Flash = ui::CardEffects::Size::Ordinary}, 0.75f);
    number.SetLocalScale(glm::vec3(from));
    ScaleTo(number, 1, {.Time = 0.3f, .Ease = Ease::OutBounce});
}

void PopupLevelUp::Army_LevelUpSucceeded() {
    AudioController::PlayUISfx(AudioKeys::UISfx::LevelUp);
    const model::SoldierData& soldier = soldier_->Data();
    hasGrown_ = true;
    if (HasNextLevel(soldier)) {
        Setup(soldier_);
        celebration_.Stop();
        celebration_ = StartRoutine(Celebrate());
        return;
    }
    if (GameConfigProvider().IsGradeUpAvailable(soldier.Grade)) {
        ui::ShowGradeUpPopup(soldier.Id);
        ui::PopupManager::GetPopup<PopupGradeUp>()->CelebrateLastLevel();
        hasGrown_ = false;
    }
    Hide();
}

/// The animation after a new level. It is short, and the button stays usable, since players often buy several levels.
Routine PopupLevelUp::Celebrate() {
    constexpr float swells = 1.12f;
    Soldier->PlayAnimation("levelUp");
    AnimateNewLevel(Experience->Level->Object());
    co_await Seconds(0.15);
    for (const auto& row : {Stats->Health, Stats->Attack, Stats->Defense, Stats->Accuracy}) {
        row->Object().SetLocalScale(glm::vec3(swells));
        ScaleTo(row->Object(), 1, {.Time = 0.2f, .Ease = Ease::OutQuad});
        co_await Seconds(0.07);
    }
}

void PopupLevelUp::Show() {
    Popup::Show();
    Soldier->Show(soldier_->Data());
}

void PopupLevelUp::Hide() {
    Popup::Hide();
    Soldier->Hide();
    if (std::exchange(hasGrown_, false)) base::CelebrateLevelUp(soldier_->Id());
}

void PopupGradeUp::Created() {
    Popup::Created();
    Listen(RankUpButton->Click, [this] { StartEvolution({.SoldierId = soldier_->Id()}); });
    Listen(InstantRankUpButton->Object().Get<Button>()->Click, [this] {
        const Price price = Price::FromMoney(GameConfigProvider().GetGradeUpPrice(soldier_->Data().Grade));
        ui::RunIfAffordable(price, [id = soldier_->Id()] {
            PlayersArmy().InstantlyGradeUpSoldier(id);
            ui::BlockInputUntilAnswer();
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
    whileShown_ = PlayersArmy().GradeUpSucceded.Connect([this] {
        hasGrown_ = false;  // no celebration here: SoldierParametersScreen presents the promotion
        Hide();
    });
    // EvolutionUpdated is raised by each answer that contains the army, so first check whether this soldier has
    // changed.
    whileShown_ += PlayersArmy().EvolutionUpdated.Connect([this] {
        if (!IsInArmy(soldier_) || GetRunningEvolution(soldier_->Id()) || HasNextLevel(soldier_->Data()))
            Hide();
    });
}

void PopupGradeUp::CelebrateLastLevel() {
    hasGrown_ = true;
    AnimateNewLevel(Level->Object());
}

void PopupGradeUp::ShowExample() {
    Setup(PlayersArmy().Soldiers().front());
    Show();
}

void PopupGradeUp::Show() {
    Popup::Show();
    model::AbstractSoldierData promoted = soldier_->Data();
    promoted.Grade = Next(promoted.Grade);
    Soldier->Show(promoted);
}

void PopupGradeUp::Hide() {
    Popup::Hide();
    Soldier->Hide();
    if (std::exchange(hasGrown_, false)) base::CelebrateLevelUp(soldier_->Id());
}

}  // namespace kestrova::soldier_ui

namespace kestrova::ui {

template <class T>
static void Open(int soldierId) {
    if (const auto soldier = soldier_ui::PlayersArmy().GetSoldier(soldierId))
        ShowPopup<T>([&](T& popup) { popup.Setup(soldier); });
}

void ShowLevelUpPopup(int soldierId) { Open<soldier_ui::PopupLevelUp>(soldierId); }
void ShowGradeUpPopup(int soldierId) { Open<soldier_ui::PopupGradeUp>(soldierId); }

}  // namespace kestrova::ui

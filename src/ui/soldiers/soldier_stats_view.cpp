#include "ui/soldiers/soldier_stats_view.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "foundation/text_utils.h"
#include "model/army/soldier_utils.h"
#include "ui/rewards/card_effects.h"
#include "ui/show/dialogs.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UISoldierParameterControl)
REGISTER_COMPONENT(SoldierStatsView)
REGISTER_COMPONENT(SoldierExperienceView)

void UISoldierParameterControl::Created() {
    ParameterName->Text = GetBaseParameterName(Parameter);
    ParameterIcon->Image = "Param" + EnumName(Parameter);
    if (AboutButton)
        Listen(AboutButton->Click, [this] {
            ShowDescription(GetBaseParameterName(Parameter), GetBaseParameterDescription(Parameter),
                            ParameterIcon->Image);
        });
}

void UISoldierParameterControl::UpdateBaseParameter(int value, int bonus, Change change) {
    Value->Text = InGroupsOfThree(value);
    if (bonus > 0) Value->Text += " " + FormatBonus(std::to_string(bonus));
    if (bonus < 0) Value->Text += " [FF7155]" + std::to_string(bonus);
    const bool hasGrown = value + bonus > std::exchange(total_, value + bonus);
    if (change == Change::Quiet || !hasGrown || !Object().IsActive()) return;
    if (change == Change::Trained) return Flash();
    pulse_.Stop();
    pulse_ = StartRoutine(Pulse());
}

Routine UISoldierParameterControl::Pulse() {
    constexpr float appears = 0.5f, grows = 0.08f, rests = 0.02f, enlarged = 1.4f;
    co_await Seconds(appears);  // until the soldier's screen has opened
    for (const float scale : {enlarged, 1.f, enlarged, 1.f}) {
        ScaleTo(ParameterIcon->Object(), scale, {.Time = grows});
        co_await Seconds(grows + rests);
    }
}

/// Plays a flash of light at the parameter's value, which is at the right end of its label.
void UISoldierParameterControl::Flash() {
    constexpr float swells = 1.08f, settles = 0.3f, toNumber = 55, lasts = 1;
    const Handle<SceneObject> light = CreateObject("Light", Value->Object());
    light->SetLocalPosition({toNumber, 0, 0});
    light->DestroyAfter(lasts);
    PlayBurst(*light, {.Flash = CardEffects::Size::Ordinary}, 0.3f);
    Object().SetLocalScale(glm::vec3(swells));
    ScaleTo(Object(), 1, {.Time = settles, .Ease = Ease::OutBounce});
}

void SoldierStatsView::UpdateStats(const model::AbstractSoldierData& soldier,
                                   const std::vector<model::SkillPointer>& squadActiveSkills,
                                   UISoldierParameterControl::Change change) {
    using namespace model::SoldierUtils;
    const GameConfigProvider rules;
    const std::vector<model::SkillPointer> skills = soldier.ActiveSkills();
    // Health doesn't grow in proportion to health points, so each increase is converted on its own.
    const int points = std::max(soldier.HealthPoints, 1), health = rules.GetMaxHealth(points);
    int healthBonus = 0;
    for (const int increase :
         GetParameterIncreaseValues(soldier.Class, skills, squadActiveSkills, BaseParameter::HealthPoints))
        healthBonus += rules.GetMaxHealth(points + increase) - health;
    const int gifts = GetParameterTotalIncrease(soldier.Class, skills, {}, BaseParameter::HealthPoints);
    healthBonus +=
        rules.GetMaxHealth(points + gifts) * GetPromisedIncrease(skills, BaseParameter::HealthPoints) / 100;
    Health->UpdateBaseParameter(health, healthBonus, change);

    const auto bonus = [&](BaseParameter parameter) {
        return GetParameterTotalIncrease(soldier.Class, skills, squadActiveSkills, parameter) +
               GetPromisedIncrease(skills, parameter);
    };
    Attack->UpdateBaseParameter(std::max(soldier.Attack, 1), bonus(BaseParameter::Attack), change);
    Defense->UpdateBaseParameter(std::max(soldier.Defense, 1), bonus(BaseParameter::Defense), change);
    Accuracy->UpdateBaseParameter(std::max(soldier.Accuracy, 1), bonus(BaseParameter::Accuracy), change);
    if (!Speed) return;
    Speed->Object().SetActive(soldier.Speed >= 1);
    Speed->UpdateBaseParameter(soldier.Speed, bonus(BaseParameter::Speed), change);
}

void SoldierExperienceView::Created() {
    if (AboutButton) Listen(AboutButton->Click, [this] { ShowSoldierExperienceDescription(level_); });
}

void SoldierExperienceView::UpdateView(int experience, SoldierGrade grade) {
    const GameConfigProvider rules;
    const int level = rules.GetLevel(experience);
    const int start = rules.GetExperience(level), next = rules.GetExperience(level + 1);
    const bool isComplete = experience >= rules.GetExperience(rules.GetMaxLevelForGrade(grade));
    level_ = level;
    Level->Text = std::to_string(level);
    // Grey if the soldier has reached the highest level of his grade.
    ExperienceProgress->Foreground->Color = Color::Named(isComplete ? "#5E7482" : "orange");
    ExperienceProgress->Set(isComplete ? 1 : float(experience - start) / float(next - start));
    if (ExperienceLabel)
        ExperienceLabel->Text =
            isComplete ? Loc::GetTranslation("PopupTraining", "MAX")
                       : InGroupsOfThree(experience - start) + "/" + InGroupsOfThree(next - start);
}

}  // namespace kestrova::ui

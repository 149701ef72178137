#include "soldier_ui/skills/skill_details.h"

#include "configuration/document/game_config.h"
#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/game/conversions.h"
#include "foundation/rounding.h"
#include "soldier_ui/skills/required_level.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::soldier_ui {

using ui::Loc::GetFormattedTranslation;
using ui::Loc::GetTranslation;

REGISTER_COMPONENT(UISkillParameter)
REGISTER_COMPONENT(SkillParametersView)
REGISTER_COMPONENT(UISkillImprovementView)
REGISTER_COMPONENT(UITrooperClassInfo)

static constexpr const char* group = "PopupSkillInfo";

void UISkillParameter::Setup(const char* key, int actual, int maximum, int total) {
    ParameterName->Text = GetTranslation(group, key);
    ParameterProgress->Set(actual, maximum, total);
}

void SkillParametersView::Setup(const configuration::SkillPresentationConfig& skill, int level) {
    const configuration::AttackSkillConfig& all = GameConfigProvider().AttackSkillConfig();
    using Skill = configuration::SkillPresentationConfig;
    struct Parameter {
        const char* Key;
        bool IsShown;
        int (Skill::*Get)(int) const;
        int Best;
    };
    const Parameter parameters[] = {
        {"ParamDamage", skill.HasDamage, &Skill::GetDamage, all.MaxDamage},
        {"ParamRange", skill.HasRange, &Skill::GetRange, all.MaxRange},
        {"ParamAccuracy", skill.HasAccuracy, &Skill::GetAccuracy, all.MaxHitChance},
        {"ParamAmmo", skill.HasAmmo, &Skill::GetAmmo, all.MaxAmmo}};
    std::size_t used = 0;
    for (const Parameter& each : parameters) {
        if (!each.IsShown || used == Rows.size()) continue;
        const auto cells = [&](int atLevel) {
            return RoundToInt(float((skill.*each.Get)(atLevel)) / float(each.Best) *
                              float(all.IndicatorMaxValue));
        };
        Rows[used]->Object().SetActive(true);
        Rows[used++]->Setup(each.Key, cells(level), cells(skill.MaxLevel()), all.IndicatorMaxValue);
    }
    Object().SetActive(used > 0);  // what is no weapon has none, and leaves the room to its card
    for (; used < Rows.size(); ++used) Rows[used]->Object().SetActive(false);
}

/// "Level 3", or which grade the card must reach.
static std::string Requirement(int level, int skillLevel, const char* levelKey, const char* gradeKey) {
    const GameConfigProvider rules;
    const SkillGrade grade = rules.GetGrade(level);
    if (rules.GetGrade(skillLevel) < grade)
        return GetFormattedTranslation(group, gradeKey, GetTranslation("SoldierGrade", EnumName(grade)));
    return GetFormattedTranslation(group, levelKey, level - rules.GetMinLevelForGrade(grade) + 1);
}

void UISkillImprovementView::Setup(const configuration::SkillImprovementConfig& improvement, int skillLevel,
                                   bool showsNextStep) {
    const int value = improvement.GetValue(skillLevel);
    const bool isLocked = value == 0, isComplete = value == improvement.MaxValue();
    ImprovementName->Text = ui::GetSkillImprovementName(improvement, skillLevel);
    ImprovementName->Color = Color::Named(isLocked ? "muted" : "paper");
    Description->Text = ui::GetSkillImprovementDescription(improvement, skillLevel);
    Icon->Image = isLocked ? "Locked" : EnumName(improvement.Name);
    Steps->Text = isComplete ? GetTranslation(group, "MaxLevelAchieved")
                             : Format("{0}/{1}", value, improvement.MaxValue());
    NextStep->Object().SetActive(showsNextStep && !isComplete);
    if (isLocked)
        NextStep->Text =
            Requirement(improvement.GetUnlockLevel(), skillLevel, "LevelRequired", "GradeToGetSkillRequired");
    else if (!isComplete)
        NextStep->Text = Requirement(improvement.GetNextLevelToUpgrade(skillLevel), skillLevel,
                                     "LevelToNextRequired", "GradeToNextLevelSkillRequired");
}

void UITrooperClassInfo::Created() {
    if (const auto button = Object().Get<Button>())
        Listen(button->Click, [this] {
            ui::UIHintController::ShowHint(GetFormattedTranslation(
                "Hints", "SkillCanBeUsedByClassAndLevel", ui::GetSoldierClassName(soldierClass_), level_));
        });
}

void UITrooperClassInfo::Setup(SoldierClass soldierClass, int level) {
    soldierClass_ = soldierClass;
    level_ = level;
    ClassIcon->Image = GetIconName(soldierClass);
    ClassLevel->Text = Format("{0} {1}", GetTranslation(group, "SkillLevel"), level);
}

std::vector<ClassRequirement> GetSoldierClassesFor(SkillName skill) {
    using enum SoldierClass;
    std::vector<SoldierClass> classes{Sniper, Trooper, Scout, Commando, Spy, Rocketeer};
    const std::vector<SoldierClass> legends = GetLegendarySoldierClasses();
    classes.insert(classes.end(), legends.begin(), legends.end());
    std::vector<ClassRequirement> found;
    for (const SoldierClass each : classes)
        if (const auto level = GetRequiredSoldierLevel(each, skill)) found.push_back({each, *level});
    std::ranges::stable_sort(found, {}, [](const ClassRequirement& each) {
        return std::pair(IsLegendarySoldier(each.Class), each.Level);
    });
    return found;
}

}  // namespace kestrova::soldier_ui

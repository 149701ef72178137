#include "soldier_ui/skills/skill_details.h"

#include "configuration/document/game_config.h"
#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/game/conversions.h"
#include "foundation/rounding.h"
#include "foundation/text_utils.h"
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

/// Points of health are seen by nobody: they raise it by so much per cent.
static int AsSeen(int points, BaseParameter parameter) {
    if (parameter != BaseParameter::HealthPoints || points == 0) return points;
    const GameConfigProvider rules;
    return 100 * rules.GetMaxHealth(points) / std::max(rules.GetMaxHealth(0), 1) - 100;
}

/// "Accuracy (Trooper, Sniper)".
static std::string NameForAllies(BaseParameter parameter, const std::vector<SoldierClass>& classes) {
    std::vector<std::string> names;
    for (const SoldierClass each : classes)
        if (GetBaseClass(each) == each) names.push_back(ui::GetSoldierClassName(each));
    return Format("{0} ({1})", ui::GetBaseParameterName(parameter), Join(names, ", "));
}

void SkillParametersView::Setup(const configuration::SkillPresentationConfig& skill, int level,
                                bool showsNextLevel) {
    const configuration::AttackSkillConfig& all = GameConfigProvider().AttackSkillConfig();
    const int last = skill.MaxLevel(), next = showsNextLevel ? std::min(level + 1, last) : level;
    std::size_t used = 0;
    const auto show = [&](const std::string& name, int best, const auto& valueAt, const char* unit = "") {
        if (used == Rows.size()) return;
        const auto cells = [&](int atLevel) {
            return RoundToInt(float(valueAt(atLevel)) / float(best) * float(all.IndicatorMaxValue));
        };
        const int value = valueAt(level), gain = valueAt(next) - value;
        UISkillParameter& row = *Rows[used++];
        row.Object().SetActive(true);
        row.ParameterName->Text = name;
        row.Value->Text = std::to_string(value) + unit;
        if (gain > 0) row.Value->Text += " " + ui::AsGain(std::to_string(gain) + unit);
        row.ParameterProgress->Set(cells(level), cells(last), all.IndicatorMaxValue);
    };
    using Skill = configuration::SkillPresentationConfig;
    struct WeaponValue {
        const char* Key;
        bool IsShown;
        int (Skill::*Get)(int) const;
        int Best;
    };
    const WeaponValue values[] = {{"ParamDamage", skill.HasDamage, &Skill::GetDamage, all.MaxDamage},
                                  {"ParamRange", skill.HasRange, &Skill::GetRange, all.MaxRange},
                                  {"ParamAccuracy", skill.HasAccuracy, &Skill::GetAccuracy, all.MaxHitChance},
                                  {"ParamAmmo", skill.HasAmmo, &Skill::GetAmmo, all.MaxAmmo}};
    for (const WeaponValue& each : values)
        if (each.IsShown)
            show(GetTranslation(group, each.Key), each.Best, [&](int at) { return (skill.*each.Get)(at); });
    const auto showGift = [&](BaseParameter parameter, const std::string& name, const auto& pointsAt) {
        const auto valueAt = [&](int at) { return AsSeen(pointsAt(at), parameter); };
        if (const int best = valueAt(last); best > 0)
            show(name, best, valueAt, parameter == BaseParameter::HealthPoints ? "%" : "");
    };
    for (const BaseParameter each : EnumValues<BaseParameter>())
        showGift(each, ui::GetBaseParameterName(each), [&](int at) { return skill.GetGift(each, at); });
    for (const BaseParameter each : EnumValues<BaseParameter>())
        if (const auto gift = skill.GetAllyGift(each, last))
            showGift(each, NameForAllies(each, gift->AffectedClasses),
                     [&](int at) { return skill.GetAllyGift(each, at)->Amount; });
    Object().SetActive(used > 0);  // else it leaves the room to the card
    for (; used < Rows.size(); ++used) Rows[used]->Object().SetActive(false);
}

/// "Level 3: 12%", or which grade the card must reach for its next step.
static std::string Requirement(const configuration::SkillImprovementConfig& improvement, int skillLevel,
                               const char* levelKey, const char* gradeKey) {
    const GameConfigProvider rules;
    const int level = improvement.GetNextLevelToUpgrade(skillLevel);
    const std::string value = Join(improvement.GetValueConfig(level).DescriptionParams, ", ");
    const SkillGrade grade = rules.GetGrade(level);
    if (rules.GetGrade(skillLevel) < grade)
        return GetFormattedTranslation(group, gradeKey, GetTranslation("SoldierGrade", EnumName(grade)),
                                       value);
    return GetFormattedTranslation(group, levelKey, level - rules.GetMinLevelForGrade(grade) + 1, value);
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
        NextStep->Text = Requirement(improvement, skillLevel, "LevelRequired", "GradeToGetSkillRequired");
    else if (!isComplete)
        NextStep->Text =
            Requirement(improvement, skillLevel, "LevelToNextRequired", "GradeToNextLevelSkillRequired");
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

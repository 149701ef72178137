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

/// Converts points of a parameter to the number that the player sees. For health, that's the gain in per cent.
static int ToDisplayedValue(int points, BaseParameter parameter) {
    if (parameter != BaseParameter::HealthPoints || points == 0) return points;
    const GameConfigProvider rules;
    return 100 * rules.GetMaxHealth(points) / std::max(rules.GetMaxHealth(0), 1) - 100;
}

/// The parameter with the classes that profit from it, e.g. "Accuracy (Trooper, Sniper)".
static std::string NameForAllies(BaseParameter parameter, const std::vector<SoldierClass>& classes) {
    std::vector<std::string> names;
    for (const SoldierClass each : classes)
        if (GetBaseClass(each) == each) names.push_back(ui::GetSoldierClassName(each));
    return Format("{0} ({1})", ui::GetBaseParameterName(parameter), Join(names, ", "));
}

namespace {

using Card = configuration::SkillPresentationConfig;

struct CardValue {
    std::string Name;
    std::function<int(int level)> At;
    int Best;  // the value that fills the whole bar
    const char* Unit = "";
};

/// The card's values: first those of a weapon, then the bonuses for its soldier, then the bonuses for his comrades.
std::vector<CardValue> ValuesOf(const Card& card) {
    const configuration::AttackSkillConfig& best = GameConfigProvider().AttackSkillConfig();
    std::vector<CardValue> values;
    const auto addStat = [&](bool isShown, const char* key, int (Card::*get)(int) const, int most) {
        if (isShown) values.push_back({GetTranslation(group, key), std::bind_front(get, &card), most});
    };
    addStat(card.HasDamage, "ParamDamage", &Card::GetDamage, best.MaxDamage);
    addStat(card.HasRange, "ParamRange", &Card::GetRange, best.MaxRange);
    addStat(card.HasAccuracy, "ParamAccuracy", &Card::GetAccuracy, best.MaxHitChance);
    addStat(card.HasAmmo, "ParamAmmo", &Card::GetAmmo, best.MaxAmmo);
    const auto addGift = [&](BaseParameter parameter, std::string name, const auto& pointsAt) {
        const auto at = [=](int level) { return ToDisplayedValue(pointsAt(level), parameter); };
        if (const int most = at(card.MaxLevel()); most > 0)
            values.push_back(
                {std::move(name), at, most, parameter == BaseParameter::HealthPoints ? "%" : ""});
    };
    for (const BaseParameter each : EnumValues<BaseParameter>())
        addGift(each, ui::GetBaseParameterName(each),
                [&card, each](int level) { return card.GetBearerBonus(each, level); });
    for (const BaseParameter each : EnumValues<BaseParameter>())
        if (const auto gift = card.GetAllyBonus(each, card.MaxLevel()))
            addGift(each, NameForAllies(each, gift->AffectedClasses),
                    [&card, each](int level) { return card.GetAllyBonus(each, level)->Amount; });
    return values;
}

}  // namespace

void SkillParametersView::Setup(const Card& skill, int level, bool showsNextLevel) {
    const int last = skill.MaxLevel(), next = showsNextLevel ? std::min(level + 1, last) : level;
    const int cells = GameConfigProvider().AttackSkillConfig().IndicatorMaxValue;
    const std::vector<CardValue> values = ValuesOf(skill);
    Object().SetActive(!values.empty());  // if hidden, the card gets the space
    for (std::size_t i = 0; i < Rows.size(); ++i) {
        UISkillParameter& row = *Rows[i];
        row.Object().SetActive(i < values.size());
        if (i >= values.size()) continue;
        const CardValue& shown = values[i];
        const int value = shown.At(level), gain = shown.At(next) - value;
        const auto inCells = [&](int amount) {
            return RoundToInt(float(amount) / float(shown.Best) * float(cells));
        };
        row.ParameterName->Text = shown.Name;
        row.Value->Text = std::to_string(value) + shown.Unit;
        if (gain > 0) row.Value->Text += " " + ui::FormatBonus(std::to_string(gain) + shown.Unit);
        row.ParameterProgress->Set(inCells(value), inCells(shown.At(last)), cells);
    }
}

/// The text that says at which level the improvement gets its next value, such as "Next at level 3: 12%". `gradeKey` is
/// for a card that must evolve first.
static std::string Requirement(const configuration::SkillImprovementConfig& improvement, int skillLevel,
                               const char* levelKey, const char* gradeKey) {
    const GameConfigProvider rules;
    const int level = improvement.GetNextLevelToUpgrade(skillLevel);
    const std::string value = Join(improvement.GetValueConfig(level).DescriptionParams, ", ");
    const SkillGrade grade = rules.GetGrade(level);
    const int levelInGrade = level - rules.GetMinLevelForGrade(grade) + 1;
    if (rules.GetGrade(skillLevel) == grade)
        return GetFormattedTranslation(group, levelKey, levelInGrade, value);
    return GetFormattedTranslation(group, gradeKey, GetTranslation("SoldierGrade", EnumName(grade)), value,
                                   levelInGrade);
}

void UISkillImprovementView::Setup(const configuration::SkillImprovementConfig& improvement, int skillLevel,
                                   bool showsNextStep) {
    const int value = improvement.GetValue(skillLevel);
    const bool isLocked = value == 0, isComplete = value == improvement.MaxValue();
    ImprovementName->Text = ui::GetSkillImprovementName(improvement, skillLevel);
    ImprovementName->Color = Color::Named(isLocked ? "muted" : "paper");
    Description->Text = ui::GetSkillImprovementDescription(improvement, skillLevel);
    Icon->Image = isLocked ? "Locked" : EnumName(improvement.Name);
    Progress->Object().SetActive(!isLocked);
    Progress->Set(float(value) / float(improvement.MaxValue()));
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
    std::vector<ClassRequirement> found;
    for (const SoldierClass each : GetPlayerSoldierClasses())
        if (const auto level = GetRequiredSoldierLevel(each, skill); level && GetBaseClass(each) == each)
            found.push_back({each, *level});
    std::ranges::stable_sort(found, {}, [](const ClassRequirement& each) {
        return std::tuple(IsLegendarySoldier(each.Class), each.Level, GetSoldierClassOrder(each.Class));
    });
    return found;
}

}  // namespace kestrova::soldier_ui

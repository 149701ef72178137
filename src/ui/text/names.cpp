#include "ui/text/names.h"

#include "configuration/document/skill_config.h"
#include "configuration/document/soldier_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/game/player_reward.h"
#include "foundation/game/soldier_classes.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::ui {

std::string EscapeMarkup(std::string_view name) {
    std::string text;
    for (const char each : name) text += each == '[' ? std::string("[]") : std::string(1, each);
    return text;
}

std::string FormatBonus(std::string_view more) { return Format("[A6DE5A]+{0}[-]", more); }

// The game configuration contains the English names. In translations, the skill's number is the key.
std::string GetSkillName(SkillName skill) {
    constexpr const char* group = "PopupSkillInfo";
    const std::string key = std::to_string(int(skill)) + "Name";
    return Loc::IsKeyExists(group, key) ? Loc::GetTranslation(group, key)
                                        : GameConfigProvider().GetSkillPresentationConfig(skill).Name;
}

/// Returns the translation of a text from the game configuration, or the text `own` itself if there is none or its
/// placeholders are wrong.
static std::string Translated(const configuration::SkillImprovementConfig& improvement, const char* kind,
                              int skillLevel, std::string own) {
    constexpr const char* group = "PopupSkillInfo";
    const std::string key = std::to_string(int(improvement.Name)) + kind;
    if (!Loc::IsKeyExists(group, key)) return own;
    const int level = std::max(skillLevel, improvement.GetUnlockLevel());
    std::vector<FormatArgument> values;
    for (const std::string& each : improvement.GetValueConfig(level).DescriptionParams)
        values.emplace_back(Loc::IsKeyExists(group, each) ? Loc::GetTranslation(group, each) : each);
    const std::string text = Loc::GetTranslation(group, key);
    try {
        return FormatAll(text, values);
    } catch (const FormatError&) {
        Loc::LogWrongFormat(values.size(), text);
        return own;
    }
}
std::string GetSkillImprovementName(const configuration::SkillImprovementConfig& improvement,
                                    int skillLevel) {
    return Translated(improvement, "DisplayNameTemplate", skillLevel, improvement.GetDisplayName(skillLevel));
}
std::string GetSkillImprovementDescription(const configuration::SkillImprovementConfig& improvement,
                                           int skillLevel) {
    return Translated(improvement, "DescriptionTemplate", skillLevel, improvement.GetDescription(skillLevel));
}

std::string GetSoldierClassName(SoldierClass soldierClass) {
    return Loc::GetTranslation("PopupStatInfo", EnumName(soldierClass));
}

/// A text with the percentages that the soldier Ravolt adds to the reward of a victory.
static std::string WithRavoltsBonus(const char* group, const std::string& key) {
    constexpr double percent = 100;
    const GameConfigProvider rules;
    const auto& bonus = rules.GetSoldierClassConfig(SoldierClass::Ravolt).RewardBonus;
    return Loc::GetFormattedTranslation(group, key, bonus.CashBonusPercent * percent,
                                        bonus.SkillPointsBonusPercent * percent);
}
static std::string DescriptionOf(SoldierClass soldierClass, const char* kind) {
    const std::string key = EnumName(soldierClass) + kind;
    return soldierClass == SoldierClass::Ravolt ? WithRavoltsBonus("PopupStatInfo", key)
                                                : Loc::GetTranslation("PopupStatInfo", key);
}
std::string GetSoldierClassDescription(SoldierClass soldierClass) {
    return DescriptionOf(soldierClass, "Description");
}
std::string GetSoldierClassShortDescription(SoldierClass soldierClass) {
    return DescriptionOf(soldierClass, "ShortDescription");
}
std::string GetRavoltUnlockDescription() { return WithRavoltsBonus("PopupConfirm", "RavoltInfoMessage"); }

// The keys in the next functions differ from the names in the code, but can't be changed: downloaded texts use them.
static std::size_t PlaceOf(BaseParameter parameter) {
    return std::size_t(int(parameter) - int(BaseParameter::Attack));
}
std::string GetBaseParameterName(BaseParameter parameter) {
    constexpr const char* keys[] = {"ATTACK", "ARMOR", "ACCURACY", "HEALTH POINTS", "SPEED"};
    return Loc::GetTranslation("PopupStatInfo", keys[PlaceOf(parameter)]);
}
std::string GetBaseParameterDescription(BaseParameter parameter) {
    constexpr const char* keys[] = {"Attack", "Armor", "Accuracy", "Health", "Speed"};
    return Loc::GetTranslation("PopupStatInfo", keys[PlaceOf(parameter)] + std::string("Description"));
}

std::string GetSoldierGradeName(SoldierGrade grade) {
    return Loc::GetTranslation("SoldierGrade", EnumName(grade));
}

std::string GetWoundName(WoundName wound) {
    const std::string name = EnumName(wound == WoundName::None ? WoundName::Scratch : wound);
    return Loc::GetTranslation("Wounds", "WoundType" + name + "Text");
}

std::string GetNameOfCards(const std::vector<SkillData>& group) {
    return group.size() == 1 ? GetSkillName(group.front().Name)
                             : Loc::GetTranslation("PopupSkillInfo", "SecretSkillName");
}

std::vector<std::string> GetNamesOfGoods(const PlayerReward& reward) {
    const GameConfigProvider rules;
    std::vector<std::string> names;
    for (const std::vector<SkillData>& group : reward.Skills)
        names.push_back(rules.GetSkillBackgroundColorCode(group.at(0).Grade) + GetNameOfCards(group) + "[-]");
    if (!reward.Chests.empty())
        names.push_back(Format("{0} +{1}", Loc::GetTranslation("BaseMenu", "Chests"), reward.Chests.size()));
    if (reward.VipSubscriptionId)
        names.push_back("VIP +" +
                        ToFormattedString(rules.GetVipSudscriptionDuration(*reward.VipSubscriptionId),
                                          TimeSpanStringFormat::ShortSingleTimeComponent));
    return names;
}

}  // namespace kestrova::ui

#include "configuration/document/skill_config.h"

#include "configuration/document/record_space.h"
#include "configuration/document/soldier_config.h"
#include "configuration/lookup.h"
#include "foundation/format.h"
#include "foundation/json/register_record.h"

#include <charconv>
#include <ranges>

namespace kestrova::configuration {

REGISTER_RECORD(SkillLevelConfig)
REGISTER_RECORD(SkillGradeConfig)
REGISTER_RECORD(WeaponStatsConfig)
REGISTER_RECORD(SkillLevelPresentationConfig)
REGISTER_RECORD(SkillImprovementValueConfig)
REGISTER_RECORD(SkillImprovementConfig)
REGISTER_RECORD(SkillPresentationConfig)

int SkillImprovementValueConfig::Amount() const {
    int amount = 0;
    if (!DescriptionParams.empty()) {
        const std::string& text = DescriptionParams[0];
        std::from_chars(text.data(), text.data() + text.size(), amount);
    }
    return amount;
}

int SkillImprovementConfig::GetUnlockLevel() const {
    if (ValuesConfig.empty())
        throw InvalidOperationError("The skill improvement " + EnumName(Name) + " has no steps.");
    return ValuesConfig.front().SkillLevelRequired;
}

const SkillImprovementValueConfig& SkillImprovementConfig::GetValueConfig(int skillLevel) const {
    for (const SkillImprovementValueConfig& step : ValuesConfig | std::views::reverse)
        if (step.SkillLevelRequired <= skillLevel) return step;
    throw InvalidOperationError(
        Format("The skill improvement {0} is locked at level {1}.", Name, skillLevel));
}

int SkillImprovementConfig::GetValue(int skillLevel) const {
    return skillLevel < GetUnlockLevel() ? 0 : int(&GetValueConfig(skillLevel) - ValuesConfig.data()) + 1;
}

int SkillImprovementConfig::GetAmount(int skillLevel) const {
    return skillLevel < GetUnlockLevel() ? 0 : GetValueConfig(skillLevel).Amount();
}

int SkillImprovementConfig::GetNextLevelToUpgrade(int skillLevel) const {
    const int next = std::min(GetValue(skillLevel), MaxValue() - 1);
    return ValuesConfig[std::size_t(next)].SkillLevelRequired;
}

const SkillImprovementValueConfig& SkillImprovementConfig::GetShownValueConfig(int skillLevel) const {
    return GetValueConfig(std::max(skillLevel, GetUnlockLevel()));
}

namespace {
std::string Fill(const std::string& pattern, const std::vector<std::string>& parameters) {
    return FormatAll(pattern, std::vector<FormatArgument>(parameters.begin(), parameters.end()));
}
}  // namespace

std::string SkillImprovementConfig::GetDisplayName(int skillLevel) const {
    return Fill(DisplayNameTemplate, GetShownValueConfig(skillLevel).DisplayNameParams);
}

std::string SkillImprovementConfig::GetDescription(int skillLevel) const {
    return Fill(DescriptionTemplate, GetShownValueConfig(skillLevel).DescriptionParams);
}

const SkillLevelPresentationConfig* SkillPresentationConfig::GetSkillLevelConfig(int level) const {
    return Find(LevelsConfig, &SkillLevelPresentationConfig::Level, level);
}

int SkillPresentationConfig::Stat(bool isShown, int level, int WeaponStatsConfig::* stat) const {
    const SkillLevelPresentationConfig* config = isShown ? GetSkillLevelConfig(level) : nullptr;
    return config && config->WeaponStats ? (*config->WeaponStats).*stat : 0;
}

int SkillPresentationConfig::GetDamage(int level) const {
    return Stat(HasDamage, level, &WeaponStatsConfig::Damage);
}
int SkillPresentationConfig::GetRange(int level) const {
    return Stat(HasRange, level, &WeaponStatsConfig::Range);
}
int SkillPresentationConfig::GetAmmo(int level) const {
    return Stat(HasAmmo, level, &WeaponStatsConfig::Ammo);
}
int SkillPresentationConfig::GetAccuracy(int level) const {
    return Stat(HasAccuracy, level, &WeaponStatsConfig::Accuracy);
}

template <class T>
T SkillPresentationConfig::Parameter(const std::string& key, int level) const {
    const SkillLevelPresentationConfig* config = GetSkillLevelConfig(level);
    const Value* value = config ? config->Parameters.Find(key) : nullptr;
    return value ? value->To<T>() : T();
}

int SkillPresentationConfig::GetBearerBonus(BaseParameter parameter, int level) const {
    return Parameter<int>(GetParameterModifierKey(parameter), level);
}

Ref<AllyParameterBonusConfig> SkillPresentationConfig::GetAllyBonus(BaseParameter parameter,
                                                                    int level) const {
    return Parameter<Ref<AllyParameterBonusConfig>>(GetAllyParameterModifierKey(parameter), level);
}

}  // namespace kestrova::configuration

#include "configuration/authored_skills.h"

#include "configuration/document/client_config.h"
#include "configuration/document/record_space.h"
#include "foundation/format.h"
#include "foundation/json/register_record.h"
#include "foundation/rounding.h"

namespace kestrova::configuration {

REGISTER_RECORD(Growth)
REGISTER_RECORD(AllyGrowth)
REGISTER_RECORD(AuthoredImprovement)
REGISTER_RECORD(AuthoredSkill)
REGISTER_RECORD(ImprovementText)
REGISTER_RECORD(AuthoredSkills)

namespace {

constexpr double damagePerLevel = 0.04;

SkillLevelPresentationConfig MakeLevel(const AuthoredSkill& skill, int level) {
    SkillLevelPresentationConfig config{.Level = level, .WeaponStats = skill.Weapon};
    if (config.WeaponStats)
        config.WeaponStats->Damage =
            RoundToInt(config.WeaponStats->Damage * (1 + damagePerLevel * (level - 1)));
    for (const auto& [parameter, growth] : skill.Gives) config.Parameters.Add(parameter, growth.At(level));
    for (const auto& [parameter, growth] : skill.GivesAllies)
        config.Parameters.Add("Ally" + parameter,
                              New(AllyParameterBonusConfig{growth.At(level), growth.Classes}));
    return config;
}

SkillImprovementValueConfig MakeStep(int level, const std::string& value) {
    return {.SkillLevelRequired = level, .DisplayNameParams = {value}, .DescriptionParams = {value}};
}

void Check(const AuthoredImprovement& improvement, const ImprovementText* text, const AuthoredSkill& skill,
           int lastLevel) {
    const std::vector<int>& levels = improvement.Levels;
    const std::vector<std::string>& values = improvement.Values;
    const auto isNumber = [](const std::string& each) { return each.find_first_of("0123456789") == 0; };
    if (!text || levels.empty() || levels.size() != values.size() || levels.back() > lastLevel ||
        std::ranges::adjacent_find(levels, std::greater_equal()) != levels.end() ||
        !std::ranges::all_of(values, isNumber))
        throw SerializationError(
            Format("configuration/GameConfiguration/Skills.json: {0} of the card {1} needs a text, "
                   "rising levels up to {2}, and a number for each of them.",
                   improvement.Name, skill.Skill, lastLevel));
}

/// Creates an improvement's table of values for the configuration document. The values between the authored levels are
/// interpolated. Levels in between only get an entry if the shown number grows there.
SkillImprovementConfig MakeImprovement(const AuthoredImprovement& improvement, const ImprovementText& text) {
    SkillImprovementConfig config{improvement.Name, text.Name, text.Description, {}};
    std::vector<SkillImprovementValueConfig>& steps = config.ValuesConfig;
    for (std::size_t next = 0; next < improvement.Levels.size(); ++next) {
        const std::string& value = improvement.Values[next];
        const SkillImprovementValueConfig to = MakeStep(improvement.Levels[next], value);
        if (!steps.empty()) {
            const int start = steps.back().SkillLevelRequired, levels = to.SkillLevelRequired - start;
            const int from = steps.back().Amount(), growth = to.Amount() - from;
            const std::string unit = value.substr(value.find_last_of("0123456789") + 1);
            for (int passed = 1; passed < levels; ++passed)
                if (const int amount = from + growth * passed / levels; amount > steps.back().Amount())
                    steps.push_back(MakeStep(start + passed, std::to_string(amount) + unit));
        }
        steps.push_back(to);
    }
    return config;
}

bool CanCarry(SoldierClass soldierClass, const AuthoredSkill& skill) {
    if (IsEnemySkill(skill.Skill) != IsEnemySoldier(soldierClass)) return false;
    return skill.Classes.empty() || IsLegendarySoldier(soldierClass) ||
           std::ranges::count(skill.Classes, soldierClass) > 0;
}

/// The soldier level from which on a class can use the skill. It is 1 for skills that new soldiers of the class have
/// from the start, such as a legend's own weapon.
int RequiredLevel(const SoldierClassConfig& soldierClass, const AuthoredSkill& skill) {
    const bool isHisOwn = std::ranges::find(soldierClass.InitialSkills, skill.Skill,
                                            &InitialSkillConfig::Skill) != soldierClass.InitialSkills.end();
    return isHisOwn ? 1 : skill.SoldierLevel;
}

}  // namespace

int Growth::At(int level) const { return RoundToInt(From + PerLevel * (level - 1)); }

void AddSkills(ClientConfig& config, const AuthoredSkills& authored) {
    for (const AuthoredSkill& skill : authored.Skills) {
        const bool isWeapon = skill.Weapon.has_value();
        if (isWeapon && GetSkillWeapon(skill.Skill) == noWeapon)
            throw SerializationError(
                Format("The card {0} needs a weapon: a row of configuration/Weapons.json "
                       "whose name is the card's without \"Weapon\".",
                       skill.Skill));
        SkillPresentationConfig& presentation = config.SkillsPresentationConfig.emplace_back(
            SkillPresentationConfig{skill.Skill, skill.Name, isWeapon, isWeapon, isWeapon, isWeapon, {}, {}});
        for (const SkillLevelConfig& level : config.SkillLevelsConfig)
            presentation.LevelsConfig.push_back(MakeLevel(skill, level.Level));
        for (const AuthoredImprovement& improvement : skill.Improvements) {
            const ImprovementText* const text = authored.Improvements.Find(improvement.Name);
            Check(improvement, text, skill, config.SkillLevelsConfig.back().Level);
            presentation.ImprovementsConfig.push_back(MakeImprovement(improvement, *text));
        }
        for (SoldierClassConfig& soldierClass : config.SoldierClassesConfig)
            if (CanCarry(soldierClass.SoldierClass, skill))
                soldierClass.AvailableSkills.push_back(
                    {skill.Skill, skill.Grade, skill.DropWeight, RequiredLevel(soldierClass, skill)});
    }
}

}  // namespace kestrova::configuration

#include "model/army/soldier_utils.h"

#include "configuration/document/skill_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/asset_names.h"
#include "foundation/collections.h"
#include "foundation/constants.h"
#include "model/player/player.h"

namespace kestrova::model::SoldierUtils {

static SkillSlots CreateSkillSlots(const configuration::SoldierProfile& profile) {
    constexpr int commonSlots = 16;
    const GameConfigProvider rules;
    const auto& skills = profile.InitialStats.InitialSkills;
    SkillSlots slots;
    for (int i = 0; i < commonSlots; ++i) slots.push_back(std::make_shared<SkillSlot>(i));
    for (int i = 0; i < Constants::SoldierActiveSlotsCount; ++i) {
        auto slot = std::make_shared<ActiveSkillSlot>(Constants::SoldierActiveSlotsStartIndex + i);
        if (i < int(skills.size())) {
            const auto& skill = skills[std::size_t(i)];
            slot->State = SlotState::Unlocked;
            slot->SetSkill(std::make_shared<Skill>(SkillData{.Name = skill.Skill,
                                                             .Grade = rules.GetGrade(skill.Level),
                                                             .Value = rules.GetPoints(skill.Level),
                                                             .IsInEvolution = false}));
        }
        slots.push_back(std::move(slot));
    }
    return slots;
}

AbstractSoldierData CreateSoldierData(const configuration::SoldierProfile& profile, int id) {
    const configuration::InitialSoldierStats& stats = profile.InitialStats;
    AbstractSoldierData soldier;
    soldier.Id = id;
    soldier.FullName = profile.FullName;
    soldier.Class = profile.Class;
    soldier.Genome = profile.Genome;
    soldier.Grade = stats.Grade;
    soldier.Experience = stats.Experience;
    soldier.Level = GameConfigProvider().GetLevel(stats.Experience);
    soldier.Accuracy = stats.Accuracy;
    soldier.Attack = stats.Attack;
    soldier.Defense = stats.Defense;
    soldier.HealthPoints = stats.HealthPoints;
    soldier.Speed = stats.Speed;
    soldier.NextTrainingNumber = stats.TrainingsCount + 1;
    soldier.SkillSlots = CreateSkillSlots(profile);
    return soldier;
}

std::vector<int> GetParameterIncreaseValues(SoldierClass soldierClass,
                                            const std::vector<SkillPointer>& soldierActiveSkills,
                                            const std::vector<SkillPointer>& squadActiveSkills,
                                            BaseParameter parameter) {
    const GameConfigProvider rules;
    std::vector<int> increases;
    for (const SkillPointer& skill : soldierActiveSkills) {
        if (!skill) continue;
        const int gift =
            rules.GetSkillPresentationConfig(skill->Name()).GetBearerBonus(parameter, skill->Level());
        if (gift != 0) increases.push_back(gift);
    }
    for (const SkillPointer& skill : squadActiveSkills) {
        if (!skill) continue;
        const auto gift =
            rules.GetSkillPresentationConfig(skill->Name()).GetAllyBonus(parameter, skill->Level());
        if (gift && std::ranges::count(gift->AffectedClasses, soldierClass))
            increases.push_back(gift->Amount);
    }
    return increases;
}

int GetParameterTotalIncrease(SoldierClass soldierClass, const std::vector<SkillPointer>& soldierActiveSkills,
                              const std::vector<SkillPointer>& squadActiveSkills, BaseParameter parameter) {
    const auto increases =
        GetParameterIncreaseValues(soldierClass, soldierActiveSkills, squadActiveSkills, parameter);
    return std::accumulate(increases.begin(), increases.end(), 0);
}

int GetPromisedIncrease(const std::vector<SkillPointer>& soldierActiveSkills, BaseParameter parameter) {
    using enum configuration::SkillImprovementName;
    constexpr std::pair<configuration::SkillImprovementName, BaseParameter> promises[] = {
        {HealthBonus, BaseParameter::HealthPoints},
        {DefenseBonus, BaseParameter::Defense},
        {AccuracyBonus, BaseParameter::Accuracy},
        {SpeedBonus, BaseParameter::Speed},
        {LightWeight, BaseParameter::Speed}};
    const GameConfigProvider rules;
    int total = 0;
    for (const SkillPointer& skill : soldierActiveSkills) {
        if (!skill) continue;
        for (const auto& each : rules.GetSkillPresentationConfig(skill->Name()).ImprovementsConfig)
            if (std::ranges::count(promises, std::pair(each.Name, parameter)))
                total += each.GetAmount(skill->Level());
    }
    return total;
}

bool HasNextLevel(const AbstractSoldierData& soldier) {
    return soldier.Level < GameConfigProvider().GetMaxLevelForGrade(soldier.Grade);
}
int GetPriceOfNextLevel(const AbstractSoldierData& soldier) {
    return GameConfigProvider().GetExperience(soldier.Level + 1) - soldier.Experience;
}
bool CanBuyNextLevel(const AbstractSoldierData& soldier) {
    return HasNextLevel(soldier) && GetPriceOfNextLevel(soldier) <= ThePlayer().Resources.SoldierExperience();
}

std::string GetSoldierGradeHexColor(SoldierGrade grade) {
    switch (grade) {
        case SoldierGrade::Uncommon: return Constants::ColorCodes::GRADE_UNCOMMON;
        case SoldierGrade::Rare: return Constants::ColorCodes::GRADE_RARE;
        case SoldierGrade::Epic: return Constants::ColorCodes::GRADE_EPIC;
        case SoldierGrade::Legendary: return Constants::ColorCodes::GRADE_LEGENDARY;
        case SoldierGrade::Common: break;
    }
    return Constants::ColorCodes::GRADE_COMMON;
}

}  // namespace kestrova::model::SoldierUtils

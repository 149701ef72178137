#include "local_server/soldiers.h"

#include "configuration/document/client_config.h"
#include "configuration/random_genome.h"
#include "foundation/collections.h"
#include "foundation/constants.h"

#include <algorithm>

namespace kestrova::local_server {

using namespace networking;
using configuration::InitialSkillConfig;
using configuration::SkillDropConfig;
using configuration::SoldierProfile;

FullName PickName(SoldierClass soldierClass, Random& random) {
    static const std::vector<std::string> men = {
        "Arno", "Boris", "Carl", "Dario", "Emil",  "Felix", "Gus",   "Hugo", "Ivan",  "Jonas", "Karim",
        "Leon", "Milo",  "Noah", "Oskar", "Pavel", "Quinn", "Ruben", "Sven", "Tariq", "Uwe",   "Vasco"};
    static const std::vector<std::string> women = {"Ada",  "Beth", "Cleo", "Dina", "Elsa", "Freya",
                                                   "Gina", "Hana", "Iris", "Jade", "Kira", "Luna"};
    static const std::vector<std::string> families = {
        "Ashford", "Barlow", "Corran", "Dusk",  "Ember", "Falk",  "Grimm", "Hale",
        "Irons",   "Jarvis", "Kane",   "Locke", "Marsh", "North", "Oakes", "Pike",
        "Rook",    "Stone",  "Thorpe", "Vance", "Wolfe", "Yates"};
    return {*SelectRandom(IsPlayerSoldierGirl(soldierClass) ? women : men, random),
            *SelectRandom(families, random), ""};
}

namespace {

Genome MakeRandomGenome(Random& random, const GameConfigProvider& rules) {
    Genome genome = configuration::CreateRandomGenome(rules.GenomeConfig(), random);
    genome.BodyColorOffset = random.Range(0.0, 1.0);
    return genome;
}

std::vector<SkillSlotDTO> EmptySlots() {
    std::vector<SkillSlotDTO> slots;
    for (int index = 0; index < Constants::SoldierCommonSlotsCount; ++index)
        slots.push_back({.Index = index, .State = SlotState::Unlocked, .ForActive = false});
    for (int index = 0; index < Constants::SoldierActiveSlotsCount; ++index)
        slots.push_back({.Index = Constants::SoldierActiveSlotsStartIndex + index,
                         .State = SlotState::Locked,
                         .ForActive = true});
    return slots;
}

/// Puts the card into a free slot, preferably an active one, so that a recruit can use it in battle.
void GiveCard(SoldierDTO& soldier, const SkillData& card) {
    for (const bool isActive : {true, false})
        for (SkillSlotDTO& slot : soldier.SkillSlots)
            if (slot.ForActive == isActive && slot.State == SlotState::Unlocked && !slot.Entity) {
                slot.Entity = card;
                return;
            }
}

/// The level that players' cards usually have when their soldiers have this level.
int UsualCardLevel(int soldierLevel, const GameConfigProvider& rules) {
    return std::clamp(1 + soldierLevel * 2 / 5, 1, rules.MaxLevel());
}

/// Random cards of the soldier's class.
std::vector<InitialSkillConfig> PickSkills(const SoldierProfile& profile, int level, Random& random,
                                           const GameConfigProvider& rules) {
    const int skillLevel = UsualCardLevel(level, rules);
    std::vector<InitialSkillConfig> skills;
    std::vector<SkillDropConfig> fitting = rules.GetSoldierClassConfig(profile.Class).AvailableSkills;
    // Enemies' cards have the DropWeight 0, since players can't get them.
    const bool isEnemy = IsEnemySoldier(profile.Class);
    std::erase_if(fitting, [&](const SkillDropConfig& each) {
        return (each.DropWeight == 0 && !isEnemy) || each.SoldierLevelRequired > level ||
               int(each.Grade) > int(rules.GetGrade(skillLevel)) + 1;
    });
    const auto draw = [&](bool isWeapon) {
        std::vector<SkillDropConfig> choice = fitting;
        std::erase_if(choice, [&](const SkillDropConfig& each) { return IsWeapon(each.Skill) != isWeapon; });
        if (const auto card = SelectRandom(choice, random)) {
            skills.push_back({card->Skill, skillLevel});
            std::erase_if(fitting, [&](const SkillDropConfig& each) { return each.Skill == card->Skill; });
        }
    };
    draw(true);
    if (skills.empty())
        for (const InitialSkillConfig& each : profile.InitialStats.InitialSkills) skills.push_back(each);
    for (int count = 0; count < AbilitiesCount(level, rules); ++count) draw(false);
    return skills;
}

}  // namespace

int AbilitiesCount(int soldierLevel, const GameConfigProvider& rules) {
    const int count = rules.GetActiveSkillSlotUnlockLevel(1) <= soldierLevel ? 1 + soldierLevel / 12 : 0;
    return std::min(count, Constants::SoldierActiveSlotsCount - 1);
}

SkillSlotDTO* FindSlot(std::vector<SkillSlotDTO>& slots, int index) {
    const auto found = std::ranges::find(slots, index, &SkillSlotDTO::Index);
    return found == slots.end() ? nullptr : &*found;
}

SkillData MakeCard(SkillName skill, int level, const GameConfigProvider& rules) {
    return {.Name = skill,
            .Grade = rules.GetGrade(level),
            .Value = rules.GetPoints(level),
            .IsInEvolution = false};
}

void UnlockSlots(SoldierDTO& soldier, const GameConfigProvider& rules) {
    for (SkillSlotDTO& slot : soldier.SkillSlots)
        if (slot.ForActive && slot.State == SlotState::Locked &&
            rules.GetActiveSkillSlotUnlockLevel(slot.Index - Constants::SoldierActiveSlotsStartIndex) <=
                soldier.Level)
            slot.State = SlotState::Unlocked;
}

Ref<SoldierDTO> MakeSoldier(const SoldierProfile& profile, int id, const GameConfigProvider& rules) {
    const configuration::InitialSoldierStats& stats = profile.InitialStats;
    const Ref<SoldierDTO> soldier = New<SoldierDTO>();
    soldier->Id = id;
    soldier->FullName = profile.FullName;
    soldier->Class = profile.Class;
    soldier->Genome = profile.Genome;
    soldier->Grade = stats.Grade;
    soldier->Level = rules.GetLevel(stats.Experience);
    soldier->Experience = stats.Experience;
    soldier->Attack = stats.Attack;
    soldier->Defense = stats.Defense;
    soldier->Accuracy = stats.Accuracy;
    soldier->HealthPoints = stats.HealthPoints;
    soldier->Speed = stats.Speed;
    soldier->Wound = New<WoundDTO>();
    soldier->Wound->Timer = New<QuickTimer>();
    soldier->Training = New<TrainingDTO>();
    soldier->Training->Number = stats.TrainingsCount;
    soldier->Training->Timer = New<QuickTimer>();
    soldier->SkillSlots = EmptySlots();
    UnlockSlots(*soldier, rules);
    for (const InitialSkillConfig& each : stats.InitialSkills)
        GiveCard(*soldier, MakeCard(each.Skill, each.Level, rules));
    return soldier;
}

SoldierProfile MakeRandomProfile(SoldierClass soldierClass, SoldierGrade grade, int level, int trainingsCount,
                                 Random& random, const GameConfigProvider& rules) {
    SoldierProfile profile;
    profile.Class = soldierClass;
    profile.FullName = PickName(soldierClass, random);
    profile.Genome = MakeRandomGenome(random, rules);
    configuration::InitialSoldierStats& stats = profile.InitialStats;
    stats.Grade = grade;
    stats.Experience = rules.GetExperience(level);
    stats.TrainingsCount = trainingsCount;
    stats.InitialSkills = rules.GetSoldierClassConfig(soldierClass).InitialSkills;
    for (const auto& [parameter, value] : rules.GetBaseParameters(soldierClass, grade, level))
        ParameterOf(stats, parameter) = value;
    for (const auto& [parameter, value] : rules.GetTrainingParametersDistribution(soldierClass))
        ParameterOf(stats, parameter) += trainingsCount * value;
    return profile;
}

Dictionary<BaseParameter, int> SpreadTraining(int points) {
    using enum BaseParameter;
    Dictionary<BaseParameter, int> raises;
    for (int step = 1; step <= points; ++step)
        for (const BaseParameter parameter : {HealthPoints, Attack, Defense}) {
            if (step > points) break;
            raises[parameter] = step;
            points -= step;
        }
    return raises;
}

/// Gives the soldier all trainings of his level but the last.
static void Train(SoldierDTO& soldier, const GameConfigProvider& rules) {
    int& trainings = soldier.Training->Number;
    while (trainings + 1 < rules.GetMaxTrainingNumber(soldier.Level))
        for (const auto& [parameter, value] : SpreadTraining(rules.GetTrainingPointAvailable(++trainings)))
            ParameterOf(soldier, parameter) += value;
}

Ref<SoldierDTO> MakeRandomSoldier(SoldierClass soldierClass, SoldierGrade grade, int level, int id,
                                  Random& random, const GameConfigProvider& rules, bool isTrained) {
    SoldierProfile profile = MakeRandomProfile(soldierClass, grade, level, 0, random, rules);
    profile.InitialStats.InitialSkills = PickSkills(profile, level, random, rules);
    const Ref<SoldierDTO> soldier = MakeSoldier(profile, id, rules);
    if (isTrained) Train(*soldier, rules);
    return soldier;
}

Ref<SoldierDTO> MakeEnemy(const EnemyDesign& enemy, int level, int id, Random& random,
                          const GameConfigProvider& rules) {
    SoldierProfile profile = MakeRandomProfile(enemy.Class, SoldierGrade::Common, level, 0, random, rules);
    profile.Genome.BodyColorOffset = enemy.Outfit;
    profile.InitialStats.InitialSkills.clear();
    const Ref<SoldierDTO> soldier = MakeSoldier(profile, id, rules);
    for (std::size_t place = 0; place < enemy.Cards.size(); ++place) {
        SkillSlotDTO& slot =
            *FindSlot(soldier->SkillSlots, Constants::SoldierActiveSlotsStartIndex + int(place));
        slot.State = SlotState::Unlocked;
        slot.Entity = MakeCard(enemy.Cards[place], UsualCardLevel(level, rules), rules);
    }
    Train(*soldier, rules);
    return soldier;
}

Ref<SoldierInfo> ToSoldierInfo(const SoldierDTO& soldier, Camp camp, const GameConfigProvider& rules) {
    const Ref<SoldierInfo> info = New<SoldierInfo>();
    info->Identity = {soldier.Id, camp};
    info->Grade = soldier.Grade;
    info->FullName = soldier.FullName;
    info->Class = soldier.Class;
    info->Genome = soldier.Genome;
    info->StartLevel = soldier.Level;
    info->StartExperience = info->Experience = soldier.Experience;
    info->StartKillsCount = info->KillsCount = soldier.KillsCount;
    info->Attack = soldier.Attack;
    info->Defense = soldier.Defense;
    info->Accuracy = soldier.Accuracy;
    info->HealthPoints = soldier.HealthPoints;
    info->Speed = soldier.Speed;
    for (const SkillSlotDTO& slot : soldier.SkillSlots) {
        if (!slot.ForActive || !slot.Entity) continue;
        const int level = rules.GetLevel(slot.Entity->Grade, slot.Entity->Value);
        info->AddSkill({slot.Entity->Name, level, slot.Entity->Value, slot.Index});
        const auto& card = rules.GetSkillPresentationConfig(slot.Entity->Name);
        for (const BaseParameter each : EnumValues<BaseParameter>())
            ParameterOf(*info, each) += card.GetBearerBonus(each, level);
    }
    info->Health = info->MaxHealth = rules.GetMaxHealth(info->HealthPoints);
    return info;
}

}  // namespace kestrova::local_server

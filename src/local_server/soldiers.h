#pragma once

#include "configuration/game_config_provider.h"
#include "foundation/battle/battle_info.h"
#include "foundation/random.h"
#include "local_server/mission_design.h"
#include "networking/dto/army_dto.h"

namespace kestrova::local_server {

/// Makes a soldier from a recruit's profile.
Ref<networking::SoldierDTO> MakeSoldier(const configuration::SoldierProfile& profile, int id,
                                        const GameConfigProvider& rules);

FullName PickName(SoldierClass soldierClass, Random& random);

/// The profile of a recruit with this class and level, and a random name and look.
configuration::SoldierProfile MakeRandomProfile(SoldierClass soldierClass, SoldierGrade grade, int level,
                                                int trainingsCount, Random& random,
                                                const GameConfigProvider& rules);

/// Spreads a training's points evenly over health, attack and defense. Raising a parameter by 1 costs 1 point, the next
/// step 2 and so on.
Dictionary<BaseParameter, int> SpreadTraining(int points);

/// How many abilities soldiers of this level usually have, besides their weapon.
int AbilitiesCount(int soldierLevel, const GameConfigProvider& rules);

/// A soldier with a random name, look and cards that suit his class and level. If `isTrained`, he has had all trainings
/// of his level but the last.
Ref<networking::SoldierDTO> MakeRandomSoldier(SoldierClass soldierClass, SoldierGrade grade, int level,
                                              int id, Random& random, const GameConfigProvider& rules,
                                              bool isTrained = true);

/// A soldier who uses all cards of this design at every level.
Ref<networking::SoldierDTO> MakeEnemy(const EnemyDesign& enemy, int level, int id, Random& random,
                                      const GameConfigProvider& rules);

/// The soldier for a battle: with full health and the bonuses of his active cards.
Ref<SoldierInfo> ToSoldierInfo(const networking::SoldierDTO& soldier, Camp camp,
                               const GameConfigProvider& rules);

/// The soldier's member for this parameter. Works for SoldierDTO, SoldierInfo and InitialSoldierStats.
template <class Soldier>
int& ParameterOf(Soldier& soldier, BaseParameter parameter) {
    switch (parameter) {
        case BaseParameter::Attack: return soldier.Attack;
        case BaseParameter::Defense: return soldier.Defense;
        case BaseParameter::Accuracy: return soldier.Accuracy;
        case BaseParameter::HealthPoints: return soldier.HealthPoints;
        case BaseParameter::Speed: return soldier.Speed;
    }
    throw ArgumentError("There is no such parameter.", "parameter");
}
void UnlockSlots(networking::SoldierDTO& soldier, const GameConfigProvider& rules);
/// The slot with this index, or null.
networking::SkillSlotDTO* FindSlot(std::vector<networking::SkillSlotDTO>& slots, int index);
SkillData MakeCard(SkillName skill, int level, const GameConfigProvider& rules);

}  // namespace kestrova::local_server

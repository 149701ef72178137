#pragma once

#include "configuration/game_config_provider.h"
#include "foundation/battle/battle_info.h"
#include "foundation/random.h"
#include "networking/dto/army_dto.h"

namespace kestrova::local_server {

/// A soldier as he joins an army.
Ref<networking::SoldierDTO> Enlist(const configuration::SoldierProfile& profile, int id,
                                   const GameConfigProvider& rules);

FullName DrawName(SoldierClass soldierClass, Random& random);

/// What a recruit of this class and level brings; name and looks are drawn.
configuration::SoldierProfile DrawProfile(SoldierClass soldierClass, SoldierGrade grade, int level,
                                          int trainingsCount, Random& random,
                                          const GameConfigProvider& rules);

/// The points of a training, spread evenly: each step of a raise costs as many as it is high.
Dictionary<BaseParameter, int> SpreadTraining(int points);

/// A soldier of this level with cards that suit him, for enemies, opponents and friends. Like players', he has been
/// trained.
Ref<networking::SoldierDTO> DrawSoldier(SoldierClass soldierClass, SoldierGrade grade, int level, int id,
                                        Random& random, const GameConfigProvider& rules,
                                        bool isTrained = true);

/// The same soldier as he comes into a battle, healthy, with what his active cards add.
Ref<SoldierInfo> ToSoldierInfo(const networking::SoldierDTO& soldier, Camp camp,
                               const GameConfigProvider& rules);

/// Of a soldier, also before he joins, or in a battle.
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
/// None: null.
networking::SkillSlotDTO* FindSlot(std::vector<networking::SkillSlotDTO>& slots, int index);
/// The promised grade, or the first one that reaches this level.
SoldierGrade GradeFor(int level, SoldierGrade grade, const GameConfigProvider& rules);
SkillData MakeCard(SkillName skill, int level, const GameConfigProvider& rules);

}  // namespace kestrova::local_server

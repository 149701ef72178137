#pragma once

#include "configuration/document/skill_config.h"
#include "configuration/document/soldier_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/battle/battle_info.h"

namespace kestrova::local_server {

using Promises = Dictionary<configuration::SkillImprovementName, int>;

struct WeaponCard {
    WeaponName Weapon = WeaponName::None;
    int Damage = 0;
    int Range = 1;
    int Accuracy = 0;
    int Shots = 1;
    Promises Own;  // what only its own hits do
};

/// What a soldier's cards do in a battle: exactly what they tell the player. "10% of the hits set the target on fire"
/// is the promise Burning, 10.
struct Cards {
    Cards(const SoldierInfo& soldier, const GameConfigProvider& rules);

    std::vector<WeaponCard> Weapons;
    std::vector<SkillName> Abilities;  // all other cards
    Promises Common;                   // of the abilities
    // Several cards may raise the same parameter, each for classes of its own.
    std::vector<std::pair<BaseParameter, configuration::AllyParameterBonusConfig>> ForAllies;

    bool Has(SkillName ability) const;
    const WeaponCard& Find(WeaponName weapon) const;  // his fists, if he has no such card
    int Promise(configuration::SkillImprovementName name, const WeaponCard* weapon = nullptr) const;
};

}  // namespace kestrova::local_server

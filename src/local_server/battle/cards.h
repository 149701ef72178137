#pragma once

#include "configuration/document/skill_config.h"
#include "configuration/document/soldier_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/battle/battle_info.h"

namespace kestrova::local_server {

using Promises = Dictionary<configuration::SkillImprovementName, int>;

struct WeaponCard {
    WeaponName Weapon = noWeapon;
    int Damage = 0;
    int Range = 1;
    int Accuracy = 0;
    int Shots = 1;
    Promises Own;  // promises for hits with this weapon only
};

/// What a soldier's cards do in a battle, exactly as their descriptions promise it to the player. "10% of the hits set
/// the target on fire" is the promise Burning with the value 10.
struct Cards {
    Cards(const SoldierInfo& soldier, const GameConfigProvider& rules);

    std::vector<WeaponCard> Weapons;
    std::vector<SkillName> Abilities;  // all cards that are no weapons
    Promises Common;                   // the abilities' promises, added up
    // Bonuses for allies of certain classes. Several cards may raise the same parameter.
    std::vector<std::pair<BaseParameter, configuration::AllyParameterBonusConfig>> ForAllies;

    bool Has(SkillName ability) const;
    const WeaponCard& Find(WeaponName weapon) const;  // the soldier's fists if he has no card of this weapon
    int Promise(configuration::SkillImprovementName name, const WeaponCard* weapon = nullptr) const;
};

}  // namespace kestrova::local_server

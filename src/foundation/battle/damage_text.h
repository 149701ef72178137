#pragma once

#include "foundation/battle/damage_log.h"

/// How damage, healing and what else a battle's log holds read in the game's own log.
namespace kestrova {

std::string ToText(const DamageLog&);  // a line for each item
std::string ToText(const DamageLogItem&);
std::string ToText(const HealLog&);
std::string ToText(const HealLogItem&);
std::string ToText(const ImpactCollection&);  // "[(Attacker1) : 5; ]"
std::string ToText(const PoisonCloudLogItem&);

}  // namespace kestrova

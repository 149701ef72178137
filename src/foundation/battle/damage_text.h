#pragma once

#include "foundation/battle/damage_log.h"

/// Formats the entries of a battle's log for the game's log file.
namespace kestrova {

std::string ToText(const DamageLog&);  // one line for each item
std::string ToText(const DamageLogItem&);
std::string ToText(const HealLog&);
std::string ToText(const HealLogItem&);
std::string ToText(const ImpactCollection&);  // "[(Attacker1) : 5; ]"
std::string ToText(const PoisonCloudLogItem&);

}  // namespace kestrova

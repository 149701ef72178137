#pragma once

#include "foundation/game/skill_name.h"
#include "foundation/game/soldier_class.h"

#include <optional>

namespace kestrova::soldier_ui {

/// The level from which on soldiers of this class can use the skill. Empty if they never can.
std::optional<int> GetRequiredSoldierLevel(SoldierClass soldierClass, SkillName skill);

}  // namespace kestrova::soldier_ui

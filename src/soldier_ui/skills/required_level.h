#pragma once

#include "foundation/game/skill_name.h"
#include "foundation/game/soldier_class.h"

#include <optional>

namespace kestrova::soldier_ui {

/// From which level on soldiers of the class can carry the skill. None: they never can.
std::optional<int> GetRequiredSoldierLevel(SoldierClass soldierClass, SkillName skill);

}  // namespace kestrova::soldier_ui

#pragma once

namespace kestrova::ui {

/// True in the scene of the player's base. Some actions are only possible there.
bool IsInMilitaryBase();

}  // namespace kestrova::ui

#pragma once

namespace kestrova::ui {

/// The player's base. Some things can only be done from there.
bool IsInMilitaryBase();

}  // namespace kestrova::ui

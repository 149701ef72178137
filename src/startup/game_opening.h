#pragma once

namespace kestrova::startup {

/// Plays the first battle of a new player, and then opens the registration.
void ShowGameOpening();

}  // namespace kestrova::startup

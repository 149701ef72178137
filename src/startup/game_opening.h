#pragma once

namespace kestrova::startup {

/// A new player fights first, and registers when he has won.
void ShowGameOpening();

}  // namespace kestrova::startup

#pragma once

/// The ways through the player's base. Elsewhere nothing happens.
namespace kestrova::ui {

void GoToRoom();  // the headquarters
void GoToRecruits();
void GoToMap();  // where his opponents are found

/// No camera carries him, and he carries nobody. Wherever he cannot travel he has arrived.
bool HasArrived();

}  // namespace kestrova::ui

#pragma once

/// The ways through the player's base. Elsewhere nothing happens.
namespace kestrova::ui {

void GoToRoom();  // the headquarters
void GoToRecruits();
void GoToMap();  // where his opponents are found

}  // namespace kestrova::ui

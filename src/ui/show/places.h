#pragma once

/// Moves the camera through the player's base. These functions do nothing in other scenes.
namespace kestrova::ui {

void GoToRoom();  // the headquarters
void GoToRecruits();
void GoToMap();  // where the player chooses an opponent

/// False while the camera of the base moves, or must not be moved by the player. Always true in other scenes.
bool CanPlayerMoveCamera();

}  // namespace kestrova::ui

#pragma once

namespace kestrova::ui {

/// Opens the file of a soldier of the player's army. Whoever stands before the camera is meant.
void ShowSoldier(int soldierId);
bool IsSoldierShown();
/// The whole army, to look at or to choose whom to train.
void ShowTroopersList();
void ShowSoldiersToTrain();

}  // namespace kestrova::ui

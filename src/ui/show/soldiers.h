#pragma once

#include "foundation/game/soldier_class.h"

namespace kestrova::model {
struct AbstractSoldierData;
}

namespace kestrova::ui {

/// Opens the file of a soldier of the player's army. Whoever stands before the camera is meant.
void ShowSoldier(int soldierId);
bool IsSoldierShown();
/// The whole army, to look at or to choose whom to train.
void ShowTroopersList();
void ShowSoldiersToTrain();
bool HasSoldiersToTrain();  // now
/// Somebody who is not in the army.
void ShowSoldierPresentation(const model::AbstractSoldierData& soldier);
/// What such soldiers are good for, and what trainings are.
void ShowSoldierClassDescription(SoldierClass soldierClass);
void ShowSoldierTrainingDescription();
/// How one of the squad has come out of the battle that is shown.
void ShowSoldierAfterBattle(int soldierId);
bool HideSoldierAfterBattle();  // false: none was shown

}  // namespace kestrova::ui

#pragma once

#include "foundation/game/soldier_class.h"

namespace kestrova::model {
struct AbstractSoldierData;
}

namespace kestrova::ui {

/// Opens the screen of a soldier of the player's army.
void ShowSoldier(int soldierId);
bool IsSoldierScreenOpen();
/// Open the list of the player's soldiers: the first only to look at them, the second to choose one for training.
void ShowTroopersList();
void ShowSoldiersToTrain();
bool HasSoldiersToTrain();  // true if a soldier can be trained now
/// Presents a soldier who is not in the player's army.
void ShowSoldierPresentation(const model::AbstractSoldierData& soldier);
/// Open popups that explain a class of soldiers, and trainings.
void ShowSoldierClassDescription(SoldierClass soldierClass);
void ShowSoldierTrainingDescription();
/// Opens the details of one of the squad's soldiers after the present battle.
void ShowSoldierAfterBattle(int soldierId);
bool HideSoldierAfterBattle();  // false: no details were open

}  // namespace kestrova::ui

#pragma once

#include "engine/ui/controls.h"
#include "model/army/army.h"

/// What the player can ask of a soldier, wherever he sees him.
namespace kestrova::soldier_ui {

model::Army& PlayersArmy();

/// Trainings and levels are for whoever rests, once the player has learnt of them.
bool CanGrow(const model::Soldier& soldier);
/// Free trainings need none.
bool HasPlaceToTrain(const model::Soldier& soldier);
bool IsEvolutionActive();  // of a soldier or a card: the next one has to wait

/// Into the squad or out of it. A full squad takes nobody.
void ChangeFighterStatus(model::Soldier& soldier);
void ShowSquadButton(const Button& button, Label& caption, bool isFighter);  // it does so
/// Ends his healing or training for gold. He must agree to high prices.
void CompleteState(const std::shared_ptr<model::Soldier>& soldier);
void PerformStateAction(const std::shared_ptr<model::Soldier>& soldier);  // the one of the two that fits him

void OpenTraining(const model::Soldier& soldier);
void OpenLevelUp(const model::Soldier& soldier);

std::string GetStateTitle(SoldierState state);
void ShowStateDescription(SoldierState state);

}  // namespace kestrova::soldier_ui

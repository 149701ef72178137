#pragma once

#include "engine/ui/controls.h"
#include "model/army/army.h"

/// Actions for the player's soldiers, shared by all screens that show them.
namespace kestrova::soldier_ui {

model::Army& PlayersArmy();

/// Whether the soldier can train or buy a level: he is neither healing, training nor evolving, and the player has
/// unlocked trainings.
bool CanTrainOrLevelUp(const model::Soldier& soldier);
/// Whether the gym has a free place for the soldier. Free trainings don't need one.
bool HasPlaceToTrain(const model::Soldier& soldier);
bool IsEvolutionActive();  // whether a soldier or a card is evolving; only one can evolve at a time

/// Adds the soldier to the squad, or removes him. If the squad is full, only shows a hint.
void ToggleSquadMembership(model::Soldier& soldier);
/// Sets the look of a button for ToggleSquadMembership.
void ShowSquadButton(const Button& button, Label& caption, bool isFighter);
/// Completes the soldier's healing or training for gold. Asks the player first if the price is high. Does nothing if it
/// has already ended.
void CompleteHealingOrTraining(const std::shared_ptr<model::Soldier>& soldier);

void OpenTraining(const model::Soldier& soldier);
void OpenLevelUp(const model::Soldier& soldier);

std::string GetStateTitle(SoldierState state);
void ShowStateDescription(SoldierState state);

}  // namespace kestrova::soldier_ui

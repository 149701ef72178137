#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

// Changes to soldiers and cards that several endpoints use.

/// Adds the soldier to the army with a new id, and to the squad if it has a free place. A legendary soldier is removed
/// from the recruits and offers.
void AddToArmy(Call& call, const Ref<networking::SoldierDTO>& soldier);
/// The profile of a new legendary soldier, nearly as good as the army's best soldier.
configuration::SoldierProfile MakeLegendaryProfile(const Call& call, SoldierClass legend);
/// Adds a soldier who was a reward or was bought. If `parameters` is null, he gets the army's best level and number of
/// trainings, a legendary soldier about 90% of them.
void AddSoldier(Call& call, SoldierClass soldierClass, const Ref<SoldierCustomParams>& parameters);
/// Whether this legendary soldier is in the army already, which can have him only once. False for ordinary classes.
bool HasLegendarySoldier(const Call& call, SoldierClass soldierClass);
/// Numbers the squad's soldiers from 0 in their order, including those who are in training or hospital.
void RenumberSquad(networking::ArmyDTO& army);

/// Whether the soldier is in a battle that the player has begun on this or another device.
bool IsInPreparedBattle(const Call& call, int soldierId);

void Wound(Call& call, networking::SoldierDTO& soldier, WoundName wound);
// After healing or training, the soldier returns to the squad if it has a free place. Otherwise he leaves it.
void Heal(Call& call, networking::SoldierDTO& soldier);
void FinishTraining(Call& call, networking::SoldierDTO& soldier);

void StartTraining(Call& call, networking::SoldierDTO& soldier, const Dictionary<BaseParameter, int>& raises);
/// Trains the soldier for free and without waiting.
void TrainAtOnce(networking::SoldierDTO& soldier, const Dictionary<BaseParameter, int>& raises);
/// The training points that these raises cost. Raising a parameter by 1 costs 1 point, the next step 2 and so on.
int TrainingPointsOf(const Dictionary<BaseParameter, int>& raises);

void RaiseLevel(Call& call, networking::SoldierDTO& soldier);
void RaiseGrade(Call& call, networking::SoldierDTO& soldier);
void RaiseGrade(Call& call, SkillData& card);

bool IsEvolving(const Call& call);
void FinishEvolution(Call& call);
/// Ends the running evolution if it is that of the soldier or of one of his cards. Call it when he leaves the army.
void StopEvolutionOf(networking::ArmyDTO& army, const networking::SoldierDTO& soldier);

networking::ArmyOperationDTO MakeArmyAnswer(Call& call);
void PutIntoArsenal(networking::ArsenalDTO& arsenal, const SkillData& card);
int CountArsenalSlots(const Call& call);  // by the arsenal's level, plus bought extra slots
/// Unlocks the arsenal's extra slots; builds the arsenal's first level if it is missing
void UnlockArsenalExtraSlots(Call& call);

using Rookies = std::vector<Ref<networking::Rookie>>;
Rookies PickRookies(Call& call, RookiesGenerationType type);
/// Adds the legendary soldier whom the player has won in the VIP campaign and not hired yet. If the field is full, he
/// replaces a recruit.
void AddWonLegendToRecruits(const Call& call, Rookies& rookies);

}  // namespace kestrova::local_server

#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

// What happens to soldiers and cards, whoever asks for it.

/// He gets the next id, and a place in the squad while there is one. A legend is neither recruit nor offer any more.
void Join(Call& call, const Ref<networking::SoldierDTO>& soldier);
/// A hero as he joins: nearly as good as the army's best.
configuration::SoldierProfile MakeLegend(const Call& call, SoldierClass legend);
/// A soldier joins who was given or bought. Without parameters he is as good as the army's best.
void AddSoldier(Call& call, SoldierClass soldierClass, const Ref<SoldierCustomParams>& parameters);
/// A legend serves only once.
bool IsServing(const Call& call, SoldierClass soldierClass);
/// Those who train or are healed keep their place in it, too.
void RenumberSquad(networking::ArmyDTO& army);

/// Before a wave, on whichever device.
bool WaitsInBattle(const Call& call, int soldierId);

void Wound(Call& call, networking::SoldierDTO& soldier, WoundName wound);
// Whoever returns to a squad that has found somebody else for each place rests.
void Heal(Call& call, networking::SoldierDTO& soldier);
void FinishTraining(Call& call, networking::SoldierDTO& soldier);

void StartTraining(Call& call, networking::SoldierDTO& soldier, const Dictionary<BaseParameter, int>& raises);
/// For free, and without a pause.
void TrainAtOnce(networking::SoldierDTO& soldier, const Dictionary<BaseParameter, int>& raises);
/// The points that these raises cost: each step as many as it is high.
int TrainingPointsOf(const Dictionary<BaseParameter, int>& raises);

void RaiseLevel(Call& call, networking::SoldierDTO& soldier);
void RaiseGrade(Call& call, networking::SoldierDTO& soldier);
void RaiseGrade(Call& call, SkillData& card);

bool IsEvolving(const Call& call);
void FinishEvolution(Call& call);
/// Whatever evolved, somebody or one of his cards, has gone with him.
void StopEvolutionOf(networking::ArmyDTO& army, const networking::SoldierDTO& soldier);

networking::ArmyOperationDTO ShowArmy(Call& call);
void PutIntoArsenal(networking::ArsenalDTO& arsenal, const SkillData& card);
int CountArsenalSlots(const Call& call);  // of its level, and those of an annex
void AddAnnex(Call& call);                // with the arsenal's first level, if there is none

using Rookies = std::vector<Ref<networking::Rookie>>;
Rookies DrawRookies(Call& call, RookiesGenerationType type);
/// Whoever was promised with a stage of the VIP campaign takes the last place until he is hired.
void InvitePromised(const Call& call, Rookies& rookies);

}  // namespace kestrova::local_server

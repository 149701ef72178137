#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

// What happens to soldiers and cards, whoever asks for it.

/// He gets the next id, and a place in the squad while there is one.
void Join(Call& call, const Ref<networking::SoldierDTO>& soldier);
/// A soldier joins who was given or bought. Without parameters he is as good as the army's best.
void AddSoldier(Call& call, SoldierClass soldierClass, const Ref<SoldierCustomParams>& parameters);
void RenumberSquad(networking::ArmyDTO& army);

void Wound(Call& call, networking::SoldierDTO& soldier, WoundName wound);
void Heal(networking::SoldierDTO& soldier);

void StartTraining(Call& call, networking::SoldierDTO& soldier, const Dictionary<BaseParameter, int>& raises);
void FinishTraining(networking::SoldierDTO& soldier);
/// The points that these raises cost: each step as many as it is high.
int TrainingPointsOf(const Dictionary<BaseParameter, int>& raises);

void RaiseLevel(Call& call, networking::SoldierDTO& soldier);
void RaiseGrade(Call& call, networking::SoldierDTO& soldier);
void RaiseGrade(Call& call, SkillData& card);

bool IsEvolving(const Call& call);
void FinishEvolution(Call& call);

networking::ArmyOperationDTO ShowArmy(Call& call);
void PutIntoArsenal(networking::ArsenalDTO& arsenal, const SkillData& card);

std::vector<Ref<networking::Rookie>> DrawRookies(Call& call, RookiesGenerationType type);

}  // namespace kestrova::local_server

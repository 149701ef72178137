#pragma once

#include "model/army/army.h"

/// Which promotions of soldiers and cards the player has already been shown on this device.
namespace kestrova::model::ArmyNews {

/// The preference with the seen grades. A progress reset deletes it: new soldiers get the same ids.
inline constexpr const char* SeenGradesKey = "SeenSoldierGrades";

SoldierGrade GetSeenGrade(const Soldier& soldier);  // when the player last looked at him
void MarkGradeSeen(const Army& army, const Soldier& soldier);

// Each returns a finished evolution once, on the first call after its end. Null if there is none.
std::shared_ptr<Soldier> TakePromotedSoldier(const Army& army);  // null if the player has seen the new grade
SkillPointer TakeEvolvedCard(const Army& army);

/// Whether `before` was evolving and `now` is the same card one grade higher.
bool HasEvolved(const SkillData& before, const Skill& now);
SkillPointer GetEvolvingSkill(const Army& army);  // null if no card evolves

}  // namespace kestrova::model::ArmyNews

#pragma once

#include "model/army/army.h"

/// Which promotions of soldiers and cards the player has already been shown on this device.
namespace kestrova::model::ArmyNews {

/// The preference that stores the grades by soldier id. A progress reset deletes it, because new soldiers then get the
/// same ids again.
inline constexpr const char* SeenGradesKey = "SeenSoldierGrades";

SoldierGrade GetSeenGrade(const Soldier& soldier);  // his grade when the player last looked at him
void MarkGradeSeen(const Army& army, const Soldier& soldier);

// Return the soldier or card whose evolution has ended since the last call, otherwise null.
/// Also null if the player has seen the new grade
std::shared_ptr<Soldier> TakePromotedSoldier(const Army& army);
SkillPointer TakeEvolvedCard(const Army& army);

/// Whether `before` was evolving and `now` is the same card one grade higher.
bool HasEvolved(const SkillData& before, const Skill& now);
SkillPointer GetEvolvingSkill(const Army& army);  // null if no card evolves

}  // namespace kestrova::model::ArmyNews

#pragma once

#include "model/army/army.h"

/// What the player has seen and heard of his army's grades, on this device.
namespace kestrova::model::ArmyNews {

/// The preference that keeps them. Whoever begins anew has other soldiers with the same ids: it goes then.
inline constexpr const char* SeenGradesKey = "SeenSoldierGrades";

SoldierGrade GetSeenGrade(const Soldier& soldier);  // in which he was looked at last
void SeeGrade(const Army& army, const Soldier& soldier);

// Only one thing rises at a time, and is remembered until it has: then the next question finds it, once. None: null.
std::shared_ptr<Soldier> TakePromoted(const Army& army);  // unless he was looked at since
SkillPointer TakeRisenCard(const Army& army);

/// It was this card that rose then, and it has reached its next grade.
bool HasRisen(const SkillData& before, const Skill& now);
SkillPointer GetEvolvingSkill(const Army& army);  // the card that rises now; none: null

}  // namespace kestrova::model::ArmyNews

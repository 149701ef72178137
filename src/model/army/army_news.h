#pragma once

#include "model/army/army.h"

/// What the player has seen and heard of his army's grades, on this device. Who or what came later is no news for him.
namespace kestrova::model::ArmyNews {

SoldierGrade GetSeenGrade(const Soldier& soldier);  // in which he was seen last
void SeeGrade(const Army& army, const Soldier& soldier);

/// Whoever has risen since the player was told of it: each is named once.
Army::SoldierPointers TakePromoted(const Army& army);
/// Likewise the card that has risen. None: null.
SkillPointer TakeRisenCard(const Army& army);

/// It was this card that rose then, and it has reached its next grade.
bool HasRisen(const SkillData& before, const Skill& now);
SkillPointer GetEvolvingSkill(const Army& army);  // the card that rises now; none: null

}  // namespace kestrova::model::ArmyNews

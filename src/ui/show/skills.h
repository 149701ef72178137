#pragma once

#include "foundation/date_time.h"
#include "foundation/game/price.h"

#include <functional>
#include <memory>
#include <optional>

namespace kestrova::model {
class Skill;
class Soldier;
}  // namespace kestrova::model

namespace kestrova::ui {

/// What a skill card can do, for the player to read.
void ShowSkillInfo(const std::shared_ptr<model::Skill>& skill);
/// The cards that no soldier carries.
void ShowArsenal();
void ShowTemporaryStorage();  // cards that found no place there

void ShowTrainingPopup(int soldierId);
void ShowLevelUpPopup(int soldierId);
void ShowGradeUpPopup(int soldierId);

}  // namespace kestrova::ui

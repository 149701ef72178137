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

/// Opens the description of a skill card.
void ShowSkillInfo(const std::shared_ptr<model::Skill>& skill);
/// Opens the arsenal, with the skill cards that no soldier carries.
void ShowArsenal();
void ShowTemporaryStorage();  // cards that don't fit into the arsenal

void ShowTrainingPopup(int soldierId);
void ShowLevelUpPopup(int soldierId);
void ShowGradeUpPopup(int soldierId);

}  // namespace kestrova::ui

#pragma once

#include "records/army_results.h"

#include <optional>

namespace kestrova::model {
class Player;
class Soldier;
}  // namespace kestrova::model

/// Analytics of a soldier's healing, training and cards. Call them before an answer is applied.
namespace kestrova::model::SoldierAnalytics {

// No `goldSpent`: the timer ran out. 0: the rest of the time was free.
void LogHealed(const Soldier& soldier, std::optional<int> goldSpent = {});
void LogTrained(const Soldier& soldier, std::optional<int> goldSpent = {});
void LogTrainingStarted(const Player& player, const Soldier& soldier, const PlayerResourcesEventArgs& answer);
void LogSkillBought(int price);
void LogSkillEvolved(const Player& player, const SkillOperationEventArgs& answer);

}  // namespace kestrova::model::SoldierAnalytics

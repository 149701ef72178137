#pragma once

#include "records/army_results.h"

#include <optional>

namespace kestrova::model {
class Player;
class Soldier;
}  // namespace kestrova::model

/// Analytics of a soldier's healing, training and cards. Call them before the server's answer is applied to the player,
/// because they calculate the price from the old balances.
namespace kestrova::model::SoldierAnalytics {

// `goldSpent`: the price for ending the healing or training early, which may be 0. Empty if the timer has run out.
void LogHealed(const Soldier& soldier, std::optional<int> goldSpent = {});
void LogTrained(const Soldier& soldier, std::optional<int> goldSpent = {});
void LogTrainingStarted(const Player& player, const Soldier& soldier, const PlayerResourcesEventArgs& answer);
void LogSkillBought(int price);
void LogSkillEvolved(const Player& player, const SkillOperationEventArgs& answer);

}  // namespace kestrova::model::SoldierAnalytics

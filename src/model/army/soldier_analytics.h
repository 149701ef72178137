#pragma once

#include "records/army_results.h"

#include <optional>

namespace kestrova::model {
class Player;
class Soldier;
}  // namespace kestrova::model

/// What is told of a soldier's healing and training. Ask before an answer is applied.
namespace kestrova::model::SoldierAnalytics {

// Without gold: his time was over. Some are let go early for 0 gold.
void LogHealed(const Soldier& soldier, std::optional<int> goldSpent = {});
void LogTrained(const Soldier& soldier, std::optional<int> goldSpent = {});
void LogTrainingStarted(const Player& player, const Soldier& soldier, const PlayerResourcesEventArgs& answer);
void LogSkillBought(int price);
void LogSkillEvolved(const Player& player, const SkillOperationEventArgs& answer);

}  // namespace kestrova::model::SoldierAnalytics

#pragma once

#include "records/army_results.h"

namespace kestrova::model {
class Player;
class Soldier;
}  // namespace kestrova::model

/// What is told of a soldier's healing and training. Ask before an answer is applied.
namespace kestrova::model::SoldierAnalytics {

void LogHealed(const Soldier& soldier, int goldSpent);  // 0: his time was over
void LogTrained(const Soldier& soldier, int goldSpent);
void LogTrainingStarted(const Player& player, const Soldier& soldier, const PlayerResourcesEventArgs& answer);
void LogSkillBought(int price);
void LogSkillEvolved(const Player& player, const SkillOperationEventArgs& answer);

}  // namespace kestrova::model::SoldierAnalytics

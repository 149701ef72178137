#pragma once

#include "records/army_results.h"

namespace kestrova::model {
class Army;
class Soldier;
}  // namespace kestrova::model

/// Analytics of the army. Amounts that the player spends are negative. Call LogLevelUp after the soldier was updated
/// with the server's answer, the other functions before.
namespace kestrova::model::ArmyAnalytics {

void LogSold(const Soldier& soldier, Money gained);
void LogTrainingsReset(const Soldier& soldier, int gold);
void LogLevelUp(const Soldier& soldier, int experience);
void LogGradeUp(const Army& army, const Soldier& soldier, int gold);
void LogEvolutionFinished(const Army& army, int gold, bool isPaid);

}  // namespace kestrova::model::ArmyAnalytics

#pragma once

#include "records/army_results.h"

namespace kestrova::model {
class Army;
class Soldier;
}  // namespace kestrova::model

/// What is told of the army's business. Ask before an answer is applied. Gold counts as it changes: spent is below 0.
namespace kestrova::model::ArmyAnalytics {

void LogSold(const Soldier& soldier, Money gained);
void LogTrainingsReset(const Soldier& soldier, int gold);
void LogLevelUp(const Soldier& soldier, int experience);
void LogGradeUp(const Army& army, const Soldier& soldier, int gold);
void LogEvolutionFinished(const Army& army, int gold, bool isPaid);

}  // namespace kestrova::model::ArmyAnalytics

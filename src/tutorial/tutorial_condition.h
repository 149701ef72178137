#pragma once

#include "configuration/document/tutorial_config.h"

namespace kestrova::tutorial {

using configuration::TutorialActionCondition;

/// Checks a condition of a lesson or an advice against the current state of the game. All parameters that the condition
/// has must be met.
bool IsMet(const TutorialActionCondition& condition);

bool HasMergedCards();

/// For the log: "And: LocationCondition (LocationName=HQRoom, ),ArmyStateCondition (HasFighters=False, )".
std::string Describe(const TutorialActionCondition& condition);

}  // namespace kestrova::tutorial

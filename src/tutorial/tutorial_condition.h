#pragma once

#include "configuration/document/tutorial_config.h"

namespace kestrova::tutorial {

using configuration::TutorialActionCondition;

/// Whether a lesson may start, is over, or an advice helps: asked of the game as it is now. Each parameter that is given
/// asks for one thing, and all of them must be so.
bool Holds(const TutorialActionCondition& condition);

bool HasMergedCards();

/// For the log: "And: LocationCondition (LocationName=HQRoom, ),ArmyStateCondition (HasFighters=False, )".
std::string Describe(const TutorialActionCondition& condition);

}  // namespace kestrova::tutorial

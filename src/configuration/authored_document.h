#pragma once

#include "foundation/json/record.h"

namespace kestrova::configuration {

struct ClientConfig;

/// Reads the configuration document that comes with the game, from assets/configuration/GameConfiguration/: one file for
/// each section. Skills have a shorter form there, see authored_skills.h. Throws an error with file and line if a member is
/// unknown or missing.
Ref<ClientConfig> ReadAuthoredDocument();

}  // namespace kestrova::configuration

#pragma once

#include "foundation/json/record.h"

namespace kestrova::configuration {

struct ClientConfig;

/// Reads the configuration document that is part of the game. It is stored in assets/configuration/GameConfiguration/,
/// with a file for each section. Skills have a shorter form there, see authored_skills.h. If a member is unknown or
/// missing, throws an error with the file and line.
Ref<ClientConfig> ReadAuthoredDocument();

}  // namespace kestrova::configuration

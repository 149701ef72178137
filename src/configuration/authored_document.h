#pragma once

#include "foundation/json/record.h"

namespace kestrova::configuration {

struct ClientConfig;

/// The document that comes with the game, from assets/configuration/GameConfiguration/: one file for each section. The
/// skills are written in a shorter form, see authored_skills.h. What is misspelt or missing is an error that says where.
Ref<ClientConfig> ReadAuthoredDocument();

}  // namespace kestrova::configuration

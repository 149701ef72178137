#pragma once

#include "configuration/document/game_config.h"
#include "foundation/game/genome.h"
#include "foundation/random.h"

namespace kestrova::configuration {

// A random look for an invented soldier. Don't change the order of the draws (race, face, hat): seeds must give the same
// results.
Genome CreateRandomGenome(const GenomeConfig& limits, Random& random);
Genome CreateRandomGenome(const GenomeConfig& limits, Race race, Random& random);

}  // namespace kestrova::configuration

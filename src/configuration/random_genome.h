#pragma once

#include "configuration/document/game_config.h"
#include "foundation/game/genome.h"
#include "foundation/random.h"

namespace kestrova::configuration {

// Creates a random look for a soldier. Don't change the order in which the random numbers are taken (race, face, hat):
// the same seed must give the same look.
Genome CreateRandomGenome(const GenomeConfig& limits, Random& random);
Genome CreateRandomGenome(const GenomeConfig& limits, Race race, Random& random);

}  // namespace kestrova::configuration

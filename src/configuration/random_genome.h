#pragma once

#include "configuration/document/game_config.h"
#include "foundation/game/genome.h"
#include "foundation/random.h"

namespace kestrova::configuration {

// For somebody who is made up: race, face and hat are drawn in this order.
Genome CreateRandomGenome(const GenomeConfig& limits, Random& random);
Genome CreateRandomGenome(const GenomeConfig& limits, Race race, Random& random);

}  // namespace kestrova::configuration

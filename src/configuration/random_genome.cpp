#include "configuration/random_genome.h"

namespace kestrova::configuration {

Genome CreateRandomGenome(const GenomeConfig& limits, Random& random) {
    return CreateRandomGenome(limits, Race(random.Range(0, int(EnumValues<Race>().size()))), random);
}

Genome CreateRandomGenome(const GenomeConfig& limits, Race race, Random& random) {
    const int face = random.Range(0, limits.FacesCount);
    return {.FaceIdentity = {race, face}, .HatId = random.Range(0, limits.HatsCount), .BodyColorOffset = 0};
}

}  // namespace kestrova::configuration

#pragma once

#include "foundation/enum.h"
#include "foundation/json/record.h"

namespace kestrova {

ENUM(Race, Caucasoid, Mongoloid, Negroid)

struct FaceIdentity {
    RECORD(FaceIdentity)
    FIELD(kestrova::Race, Race)
    FIELD(int, FaceId)

    friend bool operator==(const FaceIdentity&, const FaceIdentity&) = default;
};

/// A soldier's look: his face, hat and clothes. It never changes.
struct Genome {
    RECORD(Genome)
    FIELD(kestrova::FaceIdentity, FaceIdentity)
    FIELD(int, HatId)
    FIELD(double, BodyColorOffset)

    /// Compares BodyColorOffset only to four decimals.
    friend bool operator==(const Genome& a, const Genome& b) {
        return a.FaceIdentity == b.FaceIdentity && a.HatId == b.HatId &&
               a.BodyColorOffsetInt() == b.BodyColorOffsetInt();
    }
    int BodyColorOffsetInt() const { return int(BodyColorOffset * 10'000); }
};

}  // namespace kestrova

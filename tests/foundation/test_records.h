#pragma once

#include "foundation/json/register_record.h"
#include "foundation/money.h"

namespace kestrova::depot {

inline constexpr RecordSpaceName RecordSpace{"Depot.Records", "Depot"};

ENUM(Fabric, Wood, Steel = 4, Cloth)

struct Cargo {
    ABSTRACT_RECORD(Cargo)
    FIELD(std::string, Label)
};
struct Crate : Cargo {
    RECORD(Crate, Cargo)
    FIELD(Fabric, Of, Fabric::Steel)  // a comment and a blank line between fields must not matter

    FIELD(int, Weight, 20)
    int Scratches = 3;  // not a FIELD: not written to JSON
};
struct Truck : Crate {
    RECORD(Truck, Crate)
    FIELD(std::vector<Ref<Cargo>>, Load)
    FIELD(Ref<Truck>, Trailer)
};

/// A list of at most two items, with a codec of its own.
struct Pair {
    std::vector<int> Items;
};

struct Manifest {
    RECORD(Manifest)
    FIELD(std::string, Name)
    FIELD(bool, IsSealed)
    FIELD(int, Count, 7)
    FIELD(std::int64_t, Version, -1)
    FIELD(std::uint64_t, Stamp)
    FIELD(float, Share)
    FIELD(double, Rate)
    FIELD(Decimal, Cost)
    FIELD(DateTime, At)
    FIELD(TimeSpan, Lasts)
    FIELD(kestrova::Money, Money)
    FIELD(std::optional<std::string>, Note)
    FIELD(std::optional<std::vector<int>>, Cache)
    FIELD((Dictionary<Fabric, int>), Stock)
    FIELD((Dictionary<int, std::string>), Shelves)
    FIELD((std::vector<std::pair<int, int>>), Routes)
    FIELD(Pair, Limits)
    FIELD(std::vector<Ref<Cargo>>, Load)
    FIELD((Dictionary<std::string, Value>), Extras)
    FIELD(RawJson, Raw)
    FIELD_AS("$values", std::vector<int>, Values)
};

template <class T>
struct Envelope {
    GENERIC_RECORD(Envelope)
    FIELD(T, Content)
};

}  // namespace kestrova::depot

namespace kestrova {
template <>
struct CodecFor<depot::Pair> {
    static void Read(JsonReader& reader, depot::Pair& value) {
        CodecFor<std::vector<int>>::Read(reader, value.Items);
        if (value.Items.size() > 2) throw ArgumentError("At most two.");
    }
    static void Write(JsonWriter& writer, const depot::Pair& value) {
        CodecFor<std::vector<int>>::Write(writer, value.Items);
    }
};
}  // namespace kestrova

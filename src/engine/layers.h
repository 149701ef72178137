#pragma once

#include <cstdint>
#include <string_view>

namespace kestrova {

class EnumTable;
class JsonReader;
class JsonWriter;
template <class T>
struct CodecFor;

/// The values of SceneObject::Layer. They decide which cameras draw an object and what it collides with. Their names
/// belong to the game: scene/layers.h.
enum class Layer : std::int32_t;
const EnumTable& TableOf(Layer);

/// A set of layers, by default all of them.
struct LayerMask {
    std::uint32_t Bits = ~0u;

    /// E.g. "Attacker Defender"; throws ArgumentError for an unknown name.
    static LayerMask FromNames(std::string_view names);
    bool Has(int layer) const { return layer >= 0 && layer < 32 && (Bits >> layer & 1) != 0; }
};

template <>
struct CodecFor<LayerMask> {
    static void Read(JsonReader& reader, LayerMask& value);
    static void Write(JsonWriter& writer, const LayerMask& value);
};

}  // namespace kestrova

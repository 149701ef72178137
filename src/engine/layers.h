#pragma once

#include "foundation/enum.h"

#include <string_view>

namespace kestrova {

class JsonReader;
class JsonWriter;
template <class T>
struct CodecFor;

/// What SceneObject::Layer numbers: which cameras see an object, and what its colliders meet.
ENUM(Layer, Default, Attacker, Defender, WalkingDead, Bullet, BulletCollision, Loot, Taunt, OpponentView,
     RealtimeLight, NGUI_UI, Tutorial, ErrorWindow)

/// A choice of layers; all of them unless said otherwise.
struct LayerMask {
    std::uint32_t Bits = ~0u;

    static LayerMask Of(std::string_view names);  // "Attacker Defender"; an unknown name is an ArgumentError
    bool Has(int layer) const { return layer >= 0 && layer < 32 && (Bits >> layer & 1) != 0; }
};

template <>
struct CodecFor<LayerMask> {
    static void Read(JsonReader& reader, LayerMask& value);
    static void Write(JsonWriter& writer, const LayerMask& value);
};

}  // namespace kestrova

#pragma once

#include "foundation/errors.h"
#include "scene/cameras/camera_anchor.h"

namespace kestrova::scene {

/// Whether the anchor shows a room. Other anchors show the whole base, the map or the recruits.
constexpr bool IsRoomAnchor(MilitaryBaseCameraAnchorId id) {
    return id <= MilitaryBaseCameraAnchorId::Warehouse;
}

inline RoomName ToRoomName(MilitaryBaseCameraAnchorId id) {
    for (const RoomName room : EnumValues<RoomName>())
        if (ToAnchorId(room) == id) return room;
    throw ArgumentError("The anchor ID " + EnumName(id) + " does not corresponds to any room name!");
}

}  // namespace kestrova::scene

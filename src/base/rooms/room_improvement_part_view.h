#pragma once

#include "base/rooms/appearing_object.h"
#include "base/rooms/room_improvement_part.h"

namespace kestrova::base {

/// Comes with an improvement of a room, and may go with a later level of it.
class RoomImprovementPartView : public AnimatedAppearingGameObject {
    COMPONENT(RoomImprovementPartView, AnimatedAppearingGameObject)
    FIELD(RoomImprovementName, Improvement)
    FIELD(int, PartId)
    FIELD(int, FromLevel, 1)
    FIELD(int, ToLevel, 99)

    RoomImprovementPartIdentity ImprovementPartIdentity() const;
    bool IsPartOf(int level) const { return level >= FromLevel && level <= ToLevel; }
};

}  // namespace kestrova::base

#pragma once

#include "base/rooms/appearing_object.h"
#include "base/rooms/room_improvement_part.h"

namespace kestrova::base {

/// A piece of furniture that is visible from one level of an improvement to another.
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

#include "base/rooms/room_improvement_part_view.h"

#include "engine/templates/register_component.h"

namespace kestrova::base {

REGISTER_RECORD_IN(::kestrova::RecordSpace, RoomImprovementPartIdentity)
REGISTER_COMPONENT(RoomImprovementPartView)

RoomImprovementPartIdentity RoomImprovementPartView::ImprovementPartIdentity() const {
    RoomImprovementPartIdentity identity;
    identity.Improvement = Improvement;
    identity.PartId = PartId;
    return identity;
}

}  // namespace kestrova::base

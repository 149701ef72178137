#pragma once

#include "scene/slots/soldier_slot.h"

namespace kestrova::scene {

/// A line of soldiers who do not belong to the player: as many places as there are soldiers.
class SoldierSlotsCreator : public Component {
    COMPONENT(SoldierSlotsCreator, Component)
    FIELD(Template, Slot, "soldier_slot")
    FIELD(glm::vec3, Step, 0.55f, 0, 0)  // from one to the next; the line stands around this object

    /// The others leave.
    void SetSoldiers(const std::vector<model::AbstractSoldierData>& soldiers);
    std::vector<Handle<SoldierSlot>> GetFilledSlots() const;

private:
    std::vector<Handle<SoldierSlot>> slots_;
};

}  // namespace kestrova::scene

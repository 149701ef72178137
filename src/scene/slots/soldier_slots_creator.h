#pragma once

#include "scene/slots/soldier_slot.h"

namespace kestrova::scene {

/// A line of soldiers who do not belong to the player: as many places as there are soldiers, from the middle outwards.
class SoldierSlotsCreator : public Component {
    COMPONENT(SoldierSlotsCreator, Component)
    FIELD(Template, Slot, "soldier_slot")
    FIELD(float, Step, 0.62f)  // from one to the next

    /// The others leave.
    void SetSoldiers(const std::vector<model::AbstractSoldierData>& soldiers);
    std::vector<Handle<SoldierSlot>> GetFilledSlots() const;  // in the order of the soldiers

private:
    void AddSlot();

    std::vector<Handle<SoldierSlot>> slots_;
};

}  // namespace kestrova::scene

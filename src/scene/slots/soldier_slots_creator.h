#pragma once

#include "scene/slots/soldier_slot.h"

namespace kestrova::scene {

/// Shows a line of soldiers who don't belong to the player. Creates a slot for each one, from the middle outwards.
class SoldierSlotsCreator : public Component {
    COMPONENT(SoldierSlotsCreator, Component)
    FIELD(Template, Slot, "soldier_slot")
    FIELD(float, Step, 0.62f)  // units between two soldiers

    /// Replaces all soldiers in the line.
    void SetSoldiers(const std::vector<model::AbstractSoldierData>& soldiers);
    std::vector<Handle<SoldierSlot>> GetFilledSlots() const;  // the slots, in the order of the soldiers

private:
    void Place(SceneObject& slot, std::size_t index, std::size_t count) const;

    std::vector<Handle<SoldierSlot>> slots_;
};

}  // namespace kestrova::scene

#include "scene/slots/soldier_slots_creator.h"

#include "engine/templates/register_component.h"

namespace kestrova::scene {

REGISTER_COMPONENT(SoldierSlotsCreator)

void SoldierSlotsCreator::SetSoldiers(const std::vector<model::AbstractSoldierData>& soldiers) {
    for (const Handle<SoldierSlot>& each : slots_) each->RemoveSoldier();
    while (slots_.size() < soldiers.size()) slots_.push_back(Slot.Create<SoldierSlot>(Object()));
    const float middle = float(soldiers.size() - 1) / 2;
    for (std::size_t i = 0; i < soldiers.size(); ++i) {
        slots_[i]->Object().SetLocalPosition(Step * (float(i) - middle));
        slots_[i]->SetSoldier(soldiers[i]);
    }
}

std::vector<Handle<SoldierSlot>> SoldierSlotsCreator::GetFilledSlots() const {
    std::vector<Handle<SoldierSlot>> filled;
    std::ranges::copy_if(slots_, std::back_inserter(filled),
                         [](const auto& slot) { return !slot->IsEmpty(); });
    return filled;
}

}  // namespace kestrova::scene

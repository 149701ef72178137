#include "scene/slots/soldier_slots_creator.h"

#include "engine/templates/register_component.h"

namespace kestrova::scene {

REGISTER_COMPONENT(SoldierSlotsCreator)

/// Places a slot in a line of `count`. It stands a little forward or back and is turned to the middle, so that the line
/// looks natural. A mission's bosses are the first soldiers: they stand in the middle or to the right of it, because on
/// the left the briefing's title would cover their heads.
void SoldierSlotsCreator::Place(SceneObject& slot, std::size_t index, std::size_t count) const {
    constexpr std::array depths = {-0.1f, 0.04f, -0.06f, 0.1f};
    constexpr float turn = 6, mostTurned = 18;
    const bool hasMiddle = count % 2 == 1, isOnTheRight = (index % 2 == 1) == hasMiddle;
    const std::size_t pair = (index + 1) / 2;
    const float distance = hasMiddle ? float(pair) : float(index / 2) + 0.5f;
    const float way = isOnTheRight ? distance : -distance;
    slot.SetLocalPosition({way * Step, 0, depths[pair % depths.size()]});
    slot.SetLocalRotation(glm::angleAxis(glm::radians(180 + std::clamp(way * turn, -mostTurned, mostTurned)),
                                         glm::vec3(0, 1, 0)));
}

void SoldierSlotsCreator::SetSoldiers(const std::vector<model::AbstractSoldierData>& soldiers) {
    for (const Handle<SoldierSlot>& each : GetFilledSlots()) each->RemoveSoldier();
    while (slots_.size() < soldiers.size()) slots_.push_back(Slot.Create<SoldierSlot>(Object()));
    for (std::size_t i = 0; i < soldiers.size(); ++i) {
        Place(slots_[i]->Object(), i, soldiers.size());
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

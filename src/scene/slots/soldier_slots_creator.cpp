#include "scene/slots/soldier_slots_creator.h"

#include "engine/templates/register_component.h"

namespace kestrova::scene {

REGISTER_COMPONENT(SoldierSlotsCreator)

/// Adds a slot at the right or left end of the line. It stands a little forward or back and is turned to the middle, so
/// that the line looks natural. The second slot is on the right: on the left, a briefing's title covers tall bosses.
void SoldierSlotsCreator::AddSlot() {
    constexpr std::array depths = {-0.1f, 0.04f, -0.06f, 0.1f};
    constexpr float turn = 6, mostTurned = 18;
    const std::size_t fromMiddle = (slots_.size() + 1) / 2;
    const float way = slots_.size() % 2 ? float(fromMiddle) : -float(fromMiddle);
    const Handle<SoldierSlot> slot = Slot.Create<SoldierSlot>(Object());
    slot->Object().SetLocalPosition({way * Step, 0, depths[fromMiddle % depths.size()]});
    slot->Object().SetLocalRotation(glm::angleAxis(
        glm::radians(180 + std::clamp(way * turn, -mostTurned, mostTurned)), glm::vec3(0, 1, 0)));
    slots_.push_back(slot);
}

void SoldierSlotsCreator::SetSoldiers(const std::vector<model::AbstractSoldierData>& soldiers) {
    for (const Handle<SoldierSlot>& each : GetFilledSlots()) each->RemoveSoldier();
    while (slots_.size() < soldiers.size()) AddSlot();
    for (std::size_t i = 0; i < soldiers.size(); ++i) slots_[i]->SetSoldier(soldiers[i]);
    // An even number of soldiers has none in the middle: moves the line by half a step to centre it.
    const bool hasMiddle = soldiers.size() % 2 == 1;
    Object().SetLocalPosition({hasMiddle ? 0 : -Step / 2, 0, 0});
}

std::vector<Handle<SoldierSlot>> SoldierSlotsCreator::GetFilledSlots() const {
    std::vector<Handle<SoldierSlot>> filled;
    std::ranges::copy_if(slots_, std::back_inserter(filled),
                         [](const auto& slot) { return !slot->IsEmpty(); });
    return filled;
}

}  // namespace kestrova::scene

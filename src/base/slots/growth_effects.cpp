#include "base/slots/growth_effects.h"

#include "base/slots/player_soldier_slots_controller.h"
#include "engine/render/camera.h"

namespace kestrova::base {

void PlayGrowthEffect(scene::SoldierSlot& slot, const char* effect) {
    constexpr float lasts = 3;  // seconds
    const Handle<Camera> eye = Camera::Main();
    if (!slot.Avatar() || !eye) return;
    const glm::vec3 feet = slot.Avatar()->World().Position;
    const glm::vec3 toPlayer = eye->Object().World().Position - feet;
    Template{effect}
        .CreateAt({.Position = feet, .Rotation = LookAlong({toPlayer.x, 0, toPlayer.z})})
        ->DestroyAfter(lasts);
    slot.PlaySoldierAnimation("levelUp");
}

void CelebrateLevelUp(int soldierId) {
    const auto soldiers = PlayerSoldierSlotsController::Instance();
    const Handle<scene::SoldierSlot> slot = soldiers ? soldiers->GetSlotWithSoldier(soldierId) : nullptr;
    if (slot && slot->Room == RoomName::Headquarters) PlayGrowthEffect(*slot, "level_up");
}

}  // namespace kestrova::base

#include "base/slots/growth_effects.h"

#include "base/slots/player_soldier_slots_controller.h"
#include "engine/render/camera.h"
#include "engine/tween/tween.h"

namespace kestrova::base {

void PlayGrowthEffect(scene::SoldierSlot& slot, const char* effect) {
    constexpr float lasts = 3, turns = 0.25f;  // seconds
    const Handle<Camera> eye = Camera::Main();
    if (!slot.Avatar() || !eye) return;
    const glm::vec3 feet = slot.Avatar()->World().Position;
    const glm::vec3 toPlayer = eye->Object().World().Position - feet;
    const glm::quat facing = LookAlong({toPlayer.x, 0, toPlayer.z});
    Template{effect}.CreateAt({.Position = feet, .Rotation = facing})->DestroyAfter(lasts);
    Tweens::Turn(*slot.Avatar(), facing, {.Time = turns});
    slot.PlaySoldierAnimation("levelUp");
}

void CelebrateLevelUp(int soldierId) {
    const auto soldiers = PlayerSoldierSlotsController::Instance();
    const Handle<scene::SoldierSlot> slot = soldiers ? soldiers->GetSlotWithSoldier(soldierId) : nullptr;
    if (slot && slot->Room == RoomName::Headquarters) PlayGrowthEffect(*slot, "level_up");
}

}  // namespace kestrova::base

#include "base/slots/growth_effects.h"

#include "base/slots/player_soldier_slots_controller.h"
#include "engine/render/camera.h"

namespace kestrova::base {

glm::quat RotationTowardsCamera(const SceneObject& soldier) {
    const glm::vec3 toPlayer = Camera::Main()->Object().World().Position - soldier.World().Position;
    return LookAlong({toPlayer.x, 0, toPlayer.z});
}

void PlayGrowthEffect(scene::SoldierSlot& slot, const char* effect) {
    constexpr float lasts = 3;  // seconds
    if (!slot.Avatar() || !Camera::Main()) return;
    const SceneObject& soldier = *slot.Avatar();
    glm::vec3 ground = soldier.World().Position;
    ground.y = 0;  // on the floor, even if the soldier lies in bed
    Template{effect}
        .CreateAt({.Position = ground, .Rotation = RotationTowardsCamera(soldier)})
        ->DestroyAfter(lasts);
    slot.PlaySoldierAnimation("levelUp");
}

void CelebrateLevelUp(int soldierId) {
    const auto soldiers = PlayerSoldierSlotsController::Instance();
    const Handle<scene::SoldierSlot> slot = soldiers ? soldiers->GetSlotWithSoldier(soldierId) : nullptr;
    if (slot && slot->Room == RoomName::Headquarters) PlayGrowthEffect(*slot, "level_up");
}

}  // namespace kestrova::base

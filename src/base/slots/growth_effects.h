#pragma once

namespace kestrova::scene {
class SoldierSlot;
}

namespace kestrova::base {

/// The rotation in which the soldier faces the camera.
glm::quat RotationTowardsCamera(const SceneObject& soldier);
/// Creates the template `effect` on the ground under the slot's soldier, and plays his `levelUp` animation.
void PlayGrowthEffect(scene::SoldierSlot& slot, const char* effect);
/// Plays the effect of a new level in the base if the soldier stands in the headquarters.
void CelebrateLevelUp(int soldierId);

}  // namespace kestrova::base

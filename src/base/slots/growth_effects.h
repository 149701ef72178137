#pragma once

namespace kestrova::scene {
class SoldierSlot;
}

namespace kestrova::base {

/// How he stands when he looks at the player.
glm::quat FacingPlayer(const SceneObject& soldier);
/// At the feet of the soldier who stands there, turned to the player; he leaps.
void PlayGrowthEffect(scene::SoldierSlot& slot, const char* effect);
/// The base celebrates a soldier who has risen a level, if he stands in the headquarters.
void CelebrateLevelUp(int soldierId);

}  // namespace kestrova::base

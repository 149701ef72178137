#pragma once

namespace kestrova::scene {
class SoldierSlot;
}

namespace kestrova::base {

/// How he stands when he looks at the player.
glm::quat FacingPlayer(const SceneObject& soldier);
/// Below the soldier who has that place, turned to the player; he leaps, or lifts his fist in bed.
void PlayGrowthEffect(scene::SoldierSlot& slot, const char* effect);
/// The base celebrates a soldier who has risen a level, if he stands in the headquarters.
void CelebrateLevelUp(int soldierId);

}  // namespace kestrova::base

#pragma once

#include "battle/battle.h"
#include "engine/render/camera.h"

namespace kestrova::battle {

/// Finds places on the orders' arrows for the buttons that cancel the orders.
class CancelButtonPlaces {
public:
    explicit CancelButtonPlaces(const Battle& battle);

    /// The place on the arrow nearest to `start` where a finger on the button touches no soldier and no other button. If
    /// the arrow has none, a place where at least the button's picture covers nothing.
    glm::vec3 Find(const SceneObject& button, glm::vec3 start, glm::vec3 way);

private:
    void AddSoldier(const BattleSoldier& soldier);
    glm::vec2 OnScreen(glm::vec3 place) const;
    bool IsFree(const Box& button) const;

    const Handle<Camera> eye_ = Camera::Main();
    std::vector<Box> taken_;  // parts of the screen, in units
};

}  // namespace kestrova::battle

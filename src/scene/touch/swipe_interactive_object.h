#pragma once

#include "scene/touch/interactive_object.h"

namespace kestrova::scene {

/// Raises an event after a swipe that begins on the object.
class SwipeInteractiveObject : public InteractiveObject {
    COMPONENT(SwipeInteractiveObject, InteractiveObject)

    Event<glm::vec2> Swipe;  // the finger's movement in pixels

    void Enabled() override;

private:
    glm::vec2 start_{0};
    bool isSwiped_ = false;
};

}  // namespace kestrova::scene

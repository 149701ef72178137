#pragma once

#include "scene/touch/interactive_object.h"

namespace kestrova::scene {

/// Answers to a swipe that begins on it.
class SwipeInteractiveObject : public InteractiveObject {
    COMPONENT(SwipeInteractiveObject, InteractiveObject)

    Event<glm::vec2> Swipe;  // the finger's way, in pixels

    void Enabled() override;

private:
    glm::vec2 start_{0};
    bool isSwiped_ = false;
};

}  // namespace kestrova::scene

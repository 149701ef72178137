#pragma once

#include "engine/input/gestures.h"

namespace kestrova::scene {

/// Lengths of camera drags hold for a screen of this height.
inline constexpr float PATTERN_SCREEN_HEIGHT = 768;

/// How far a camera glides towards its goal in this frame, given the share of a frame at 60 a second.
float GlideShare(float sharePerFrame);

/// The finger that drags the camera, and stops one that glides. Fingers on widgets do not.
class CameraDrag {
public:
    /// The step is in pixels of the pattern screen.
    explicit CameraDrag(std::function<void(glm::vec2 step)> moved, std::function<void()> stopped = {});
    bool IsDragging() const { return isDragging_; }

private:
    std::function<void(glm::vec2)> moved_;
    std::function<void()> stopped_;
    bool isDragging_ = false;
    Connection fingers_;
};

}  // namespace kestrova::scene

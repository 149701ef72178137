#pragma once

#include "engine/input/gestures.h"

namespace kestrova::scene {

/// The height of the reference screen, in pixels. Drags are converted to it, so that they move the camera equally far
/// on each device.
inline constexpr float PATTERN_SCREEN_HEIGHT = 768;

/// The share of the remaining distance that a gliding camera covers in this frame. `sharePerFrame` is the share at 60
/// frames per second.
float DampingThisFrame(float sharePerFrame);

/// Recognises fingers that drag the camera. Touches on widgets are ignored, except on marks of the 3D world.
class CameraDrag {
public:
    /// `moved` gets each movement of the finger, in pixels of a screen with PATTERN_SCREEN_HEIGHT. `stopped` is called
    /// when a finger touches the screen, to stop a gliding camera.
    explicit CameraDrag(std::function<void(glm::vec2 step)> moved, std::function<void()> stopped = {});
    bool IsDragging() const { return isDragging_; }

private:
    std::function<void(glm::vec2)> moved_;
    std::function<void()> stopped_;
    bool isDragging_ = false;
    Connection fingers_;
};

}  // namespace kestrova::scene

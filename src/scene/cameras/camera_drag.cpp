#include "scene/cameras/camera_drag.h"

#include "engine/ui/ui.h"

namespace kestrova::scene {

float DampingThisFrame(float sharePerFrame) {
    constexpr float framesPerSecond = 60;
    return 1 - std::pow(1 - sharePerFrame, GameClock().Delta * framesPerSecond);
}

CameraDrag::CameraDrag(std::function<void(glm::vec2)> moved, std::function<void()> stopped)
    : moved_(std::move(moved)), stopped_(std::move(stopped)) {
    fingers_ = Gestures::FingerDown.Connect([this](int finger, glm::vec2) {
        if (stopped_ && !Ui::Get().IsOnWidget(finger)) stopped_();
    });
    fingers_ += Gestures::DragBegan.Connect(
        [this](int finger, glm::vec2, glm::vec2) { isDragging_ = Ui::Get().LetCameraFollow(finger); });
    fingers_ += Gestures::DragMoved.Connect([this](int, glm::vec2, glm::vec2 step) {
        if (isDragging_) moved_(step * PATTERN_SCREEN_HEIGHT / Input::Screen.y);
    });
    fingers_ += Gestures::DragEnded.Connect([this] { isDragging_ = false; });
}

}  // namespace kestrova::scene

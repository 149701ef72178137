#include "scene/touch/hold_interactive_object.h"

#include "engine/templates/register_component.h"
#include "ui/popups/open_popups.h"

namespace kestrova::scene {

REGISTER_COMPONENT(HoldInteractiveObject)

constexpr float lookEvery = 0.3f;  // seconds between checks whether the finger is still on the object

void HoldInteractiveObject::Enabled() {
    ListenWhileEnabled(Gestures::FingerDown, &HoldInteractiveObject::Press);
    ListenWhileEnabled(Gestures::DragMoved, [this](int, glm::vec2, glm::vec2 step) {
        if (glm::length(step) > FingerErrorDistance) start_.Stop();
    });
    ListenWhileEnabled(Gestures::FingerUp, [this](int finger, glm::vec2, float) {
        start_.Stop();
        if (finger == finger_) FinishHold();
    });
}

void HoldInteractiveObject::Disabled() {
    start_.Stop();
    FinishHold();
}

void HoldInteractiveObject::Press(int finger, glm::vec2 pixels) {
    finger_ = finger;
    if (FindHit(pixels) && !IsBlockedAt(pixels) && !ui::IsCommonPopupOpen())
        start_ = CallAfter(HoldDelay, [this] { StartHold(); });
}

void HoldInteractiveObject::StartHold() {
    isHeldDown_ = true;
    watch_ = CallEvery(lookEvery, [this] {
        if (!IsStillThere()) FinishHold();
    });
    HoldStarted.Raise();
}

void HoldInteractiveObject::FinishHold() {
    if (!std::exchange(isHeldDown_, false)) return;
    watch_.Stop();
    HoldFinished.Raise();
}

bool HoldInteractiveObject::IsStillThere() const {
    for (const kestrova::Touch& each : Input::Touches())
        if (each.Finger == finger_) return FindHit(each.Position) && !IsBlockedAt(each.Position);
    return false;
}

}  // namespace kestrova::scene

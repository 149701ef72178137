#include "scene/touch/swipe_interactive_object.h"

#include "engine/input/gestures.h"
#include "engine/templates/register_component.h"
#include "ui/popups/open_popups.h"

namespace kestrova::scene {

REGISTER_COMPONENT(SwipeInteractiveObject)

void SwipeInteractiveObject::Enabled() {
    ListenWhileEnabled(Gestures::FingerDown, [this](int, glm::vec2 pixels) {
        start_ = pixels;
        isSwiped_ = false;
    });
    ListenWhileEnabled(Gestures::Swiped, [this](glm::vec2 from, SwipeDirection, float) {
        isSwiped_ = FindHit(from) && !IsBlockedAt(from) && !ui::IsCommonPopupOpen();
    });
    ListenWhileEnabled(Gestures::FingerUp, [this](int, glm::vec2 pixels, float) {
        if (std::exchange(isSwiped_, false)) Swipe.Raise(pixels - start_);
    });
}

}  // namespace kestrova::scene

#include "ui/controls/game_objects_switcher.h"

#include "engine/input/gestures.h"
#include "engine/templates/register_component.h"
#include "ui/popups/open_popups.h"

namespace kestrova::ui {

REGISTER_COMPONENT(GameObjectsSwitcher)

void GameObjectsSwitcher::Created() {
    Listen(LeftArrow->Click, [this] { Move(-1); });
    Listen(RightArrow->Click, [this] { Move(1); });
}

void GameObjectsSwitcher::Enabled() {
    ListenWhileEnabled(SingleFingerGestures::Swiped, [this](const SingleFingerGestures::Swipe& swipe) {
        if (IsAnyPopupOpen()) return;
        const SwipeDirection direction = DirectionOf(swipe.Travel);
        if (direction == SwipeDirection::Right) Move(-1);
        if (direction == SwipeDirection::Left) Move(1);
    });
}

void GameObjectsSwitcher::Initialize(std::vector<Handle<SceneObject>> objects) {
    objects_ = std::move(objects);
    current_ = {};
    ShowArrows();
}

void GameObjectsSwitcher::SetCurrentObject(SceneObject& object) {
    current_ = object;
    ShowArrows();
}

int GameObjectsSwitcher::Index() const {
    const auto found = std::ranges::find(objects_, current_);
    return current_ && found != objects_.end() ? int(found - objects_.begin()) : -1;
}

void GameObjectsSwitcher::Move(int step) {
    const int next = Index() + step;
    if (next < 0 || next >= int(objects_.size())) return;
    const Handle<SceneObject> object = objects_[std::size_t(next)];
    SetCurrentObject(*object);
    Moved.Raise(*object);
}

void GameObjectsSwitcher::ShowArrows() {
    LeftArrow->IsInteractable = Index() > 0;
    RightArrow->IsInteractable = Index() + 1 < int(objects_.size());
}

}  // namespace kestrova::ui

#include "scene/touch/composite_input_manager.h"

#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/ui/controls.h"
#include "scene/touch/interactive_object.h"

namespace kestrova::scene {

namespace {

std::vector<Handle<Component>> TouchablesBelow(const std::vector<Handle<Hitbox>>& boxes,
                                               const std::vector<Handle<InteractiveObject>>& things) {
    std::vector<Handle<Component>> found(boxes.begin(), boxes.end());
    for (const Handle<InteractiveObject>& each : things)
        if (const Handle<Collider> collider = each->Object().Get<Collider>()) found.push_back(collider);
    return found;
}

/// Buttons show whether they can be pressed.
void Switch(Component& touchable, bool isEnabled) {
    if (const Handle<Button> button = touchable.Object().GetAbove<Button>())
        button->IsInteractable = isEnabled;
    touchable.SetEnabled(isEnabled);
}

}  // namespace

void CompositeInputManager::Created() {
    Listen(Engine::Get().Input, [this] {
        if (!isDisabled_ || Input::Touches().empty()) return;
        if (Input::Touches()[0].Now == Touch::Phase::Began) RequiredTouchesOverflowed.Raise(exception_);
    });
}

void CompositeInputManager::DisableAll(SceneObject& exception, Parents parents) {
    const auto own =
        TouchablesBelow(exception.GetAllBelow<Hitbox>(), exception.GetAllBelow<InteractiveObject>());
    exception_ = own.empty() ? exception : own.front()->Object();
    Lock([&](const SceneObject& object) {
        if (&object == exception_.Get()) return true;
        if (parents == Parents::Locked) return false;
        for (Handle<SceneObject> above = exception; above; above = above->Parent())
            if (above.Get() == &object) return true;
        return false;
    });
}

void CompositeInputManager::DisableAll() {
    exception_ = {};
    Lock([](const SceneObject&) { return false; });
}

void CompositeInputManager::Lock(const std::function<bool(const SceneObject&)>& isSpared) {
    const Engine& engine = Engine::Get();
    for (const Handle<Component>& each :
         TouchablesBelow(engine.FindAll<Hitbox>(Inactive::Included),
                         engine.FindAll<InteractiveObject>(Inactive::Included))) {
        if (std::ranges::find(before_, each, &State::Touchable) == before_.end())
            before_.push_back({each, each->IsEnabled()});
        if (!isSpared(each->Object())) Switch(*each, false);
    }
    isDisabled_ = true;
}

void CompositeInputManager::RestoreAllToPreviousState() {
    for (const State& each : std::exchange(before_, {}))
        if (each.Touchable) Switch(*each.Touchable, each.WasEnabled);
    exception_ = {};
    isDisabled_ = false;
}

}  // namespace kestrova::scene

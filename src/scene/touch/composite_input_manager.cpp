#include "scene/touch/composite_input_manager.h"

#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/ui/ui.h"
#include "ui/popups/common_popup_manager.h"

namespace kestrova::scene {

namespace {

bool IsWithin(const SceneObject& object, const SceneObject* whole) {
    for (const SceneObject* each = &object; whole && each; each = each->Parent().Get())
        if (each == whole) return true;
    return false;
}

Handle<SceneObject> FirstTouchable(SceneObject& object) {
    if (const Handle<Hitbox> box = object.GetBelow<Hitbox>()) return box->Object();
    if (const Handle<Collider> collider = object.GetBelow<Collider>()) return collider->Object();
    return object;
}

}  // namespace

void CompositeInputManager::Created() {
    Ui::Get().IsUnlocked = [self = Handle(*this)](const SceneObject& object) {
        return !self || !self->isSpared_ || self->isSpared_(object) ||
               object.GetAbove<ui::CommonPopupManager>();
    };
    Listen(Engine::Get().Input, [this] {
        if (!IsDisabled() || Input::Touches().empty()) return;
        if (Input::Touches()[0].Now == Touch::Phase::Began) RequiredTouchesOverflowed.Raise(exception_);
    });
}

void CompositeInputManager::DisableAll(SceneObject& exception, Parents parents) {
    const Handle<SceneObject> target = FirstTouchable(exception);
    Lock(target, [target, parents, whole = Handle(exception)](const SceneObject& object) {
        return &object == target.Get() || (parents == Parents::Free && whole && IsWithin(*whole, &object));
    });
}

void CompositeInputManager::DisableAll(const std::vector<Handle<SceneObject>>& exceptions) {
    Lock(exceptions.empty() ? nullptr : exceptions.front(), [exceptions](const SceneObject& object) {
        return std::ranges::any_of(exceptions,
                                   [&](const auto& each) { return IsWithin(object, each.Get()); });
    });
}

void CompositeInputManager::Lock(Handle<SceneObject> exception, Choice isSpared) {
    exception_ = exception;
    isSpared_ = std::move(isSpared);
}

void CompositeInputManager::RestoreAllToPreviousState() {
    isSpared_ = {};
    exception_ = {};
}

}  // namespace kestrova::scene

#pragma once

#include "engine/singleton.h"

namespace kestrova::scene {

/// Locks the player's input during the tutorial, except for the objects that a lesson needs. Objects that appear later
/// are locked, too. The popups of CommonPopupManager always stay usable, so that the player can close them.
class CompositeInputManager : public LazyPersistentSingleton<CompositeInputManager> {
public:
    /// Raised when the player touches the screen while input is locked, with the object that he should touch, or null.
    Event<Handle<SceneObject>> RequiredTouchesOverflowed;

    void Created() override;

    enum class Parents { Locked, Free };
    /// Locks all objects except the first touchable one among `exception` and its children. With Parents::Free, the
    /// parents of `exception` stay usable, too, e.g. the grid that contains it.
    void DisableAll(SceneObject& exception, Parents parents = Parents::Locked);
    /// Locks all objects except these and their children.
    void DisableAll(const std::vector<Handle<SceneObject>>& exceptions);
    void DisableAll() { DisableAll(std::vector<Handle<SceneObject>>()); }
    void RestoreAllToPreviousState();
    bool IsDisabled() const { return bool(isSpared_); }

private:
    using Choice = std::function<bool(const SceneObject&)>;
    void Lock(Handle<SceneObject> exception, Choice isSpared);

    Choice isSpared_;  // empty: nothing is locked
    Handle<SceneObject> exception_;
};

}  // namespace kestrova::scene

#pragma once

#include "engine/singleton.h"

namespace kestrova::scene {

/// Locks the player's input during the tutorial, except for the objects that a lesson needs. Objects that appear later
/// are locked, too. The popups of CommonPopupManager always stay usable, so that the player can close them.
class CompositeInputManager : public LazyPersistentSingleton<CompositeInputManager> {
public:
    /// The player has touched the screen while input is locked. With the object that he should touch, or null.
    Event<Handle<SceneObject>> RequiredTouchesOverflowed;

    void Created() override;

    enum class Parents { Locked, Free };
    /// Locks everything but the first touchable object on or below `exception`. With Parents::Free, the objects above
    /// `exception` stay usable, too, e.g. the grid that contains it.
    void DisableAll(SceneObject& exception, Parents parents = Parents::Locked);
    /// Locks everything but these objects and those below them.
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

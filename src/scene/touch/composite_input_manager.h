#pragma once

#include "engine/singleton.h"

namespace kestrova::scene {

/// Takes everything that can be touched from the player but one thing: so lessons show what to do.
class CompositeInputManager : public LazyPersistentSingleton<CompositeInputManager> {
public:
    /// The player has touched the screen although it is locked. With the thing that he should touch, if there is one.
    Event<Handle<SceneObject>> RequiredTouchesOverflowed;

    void Created() override;

    enum class Parents { Locked, Free };
    /// All but the first touchable thing on or below `exception`; `Free` spares what lies around it, too: grids.
    void DisableAll(SceneObject& exception, Parents parents = Parents::Locked);
    void DisableAll();
    /// Things are again as they were before the first lock.
    void RestoreAllToPreviousState();
    bool IsDisabled() const { return isDisabled_; }

private:
    struct State {
        Handle<Component> Touchable;  // a hitbox or a collider
        bool WasEnabled;
    };
    void Lock(const std::function<bool(const SceneObject&)>& isSpared);

    std::vector<State> before_;
    Handle<SceneObject> exception_;
    bool isDisabled_ = false;
};

}  // namespace kestrova::scene

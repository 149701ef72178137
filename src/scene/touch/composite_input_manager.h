#pragma once

#include "engine/singleton.h"

namespace kestrova::scene {

/// Takes everything from the player's finger but what a lesson is about, also what appears only meanwhile. Notices that
/// every scene can show stay open: nobody could answer them otherwise.
class CompositeInputManager : public LazyPersistentSingleton<CompositeInputManager> {
public:
    /// The player has touched the screen although it is locked. With the thing that he should touch, if there is one.
    Event<Handle<SceneObject>> RequiredTouchesOverflowed;

    void Created() override;

    enum class Parents { Locked, Free };
    /// All but the first touchable thing on or below `exception`; `Free` spares what lies around it, too: grids.
    void DisableAll(SceneObject& exception, Parents parents = Parents::Locked);
    /// All but these and what lies below them.
    void DisableAll(const std::vector<Handle<SceneObject>>& exceptions);
    void DisableAll() { DisableAll(std::vector<Handle<SceneObject>>()); }
    void RestoreAllToPreviousState();
    bool IsDisabled() const { return bool(isSpared_); }

private:
    using Choice = std::function<bool(const SceneObject&)>;
    void Lock(Handle<SceneObject> exception, Choice isSpared);

    Choice isSpared_;  // none: nothing is locked
    Handle<SceneObject> exception_;
};

}  // namespace kestrova::scene

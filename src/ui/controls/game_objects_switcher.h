#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"

namespace kestrova::ui {

/// Steps through a row of objects by two arrows and by swipes, without beginning anew at the ends.
class GameObjectsSwitcher : public Component {
    COMPONENT(GameObjectsSwitcher, Component)
    FIELD(Handle<Button>, LeftArrow)
    FIELD(Handle<Button>, RightArrow)

    Event<SceneObject&> Moved;  // by the player, to this one

    void Created() override;
    void Enabled() override;

    void Initialize(std::vector<Handle<SceneObject>> objects);
    void SetCurrentObject(SceneObject& object);
    Handle<SceneObject> CurrentObject() const { return current_; }

private:
    int Index() const;  // -1: it is none of them
    void Move(int step);
    void ShowArrows();

    std::vector<Handle<SceneObject>> objects_;
    Handle<SceneObject> current_;
};

}  // namespace kestrova::ui

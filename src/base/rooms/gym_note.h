#pragma once

#include "engine/ui/controls.h"

namespace kestrova::base {

class LockController;

/// Says in the empty gym what it is for, and leads to those who could train.
class GymNote : public Component {
    COMPONENT(GymNote, Component)
    FIELD(Handle<SceneObject>, View)
    FIELD(Handle<Button>, TrainButton)

    void Created() override;
    void Enabled() override;

private:
    void ShowIfNeeded() const;

    Handle<LockController> lock_;
};

}  // namespace kestrova::base

#pragma once

#include "engine/ui/controls.h"

namespace kestrova::base {

class LockController;

/// A message in the empty gym, with a button to choose a soldier to train.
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

#pragma once

#include "configuration/document/tutorial_config.h"
#include "engine/singleton.h"
#include "engine/templates/fields.h"

namespace kestrova::tutorial {

/// Gives advice to an idle player who has finished the tutorial: the hand points at a useful button, or equal cards are
/// highlighted. Each touch hides the advice and restarts the waiting time.
class ContextAdvicesController : public PersistentSingleton<ContextAdvicesController> {
    COMPONENT(ContextAdvicesController, Component)

    void Created() override;

private:
    void Finger_Released();
    Routine Advise();  // repeats while the player is idle
    void Show(const configuration::ContextAdviceAction& action);
    void Hide();

    RoutineHandle waiting_;
    std::string shown_;  // name of the current advice's action; empty if no advice is shown
};

}  // namespace kestrova::tutorial

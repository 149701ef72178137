#pragma once

#include "configuration/document/tutorial_config.h"
#include "engine/singleton.h"
#include "engine/templates/fields.h"

namespace kestrova::tutorial {

/// Helps a player who has had his lessons and does nothing: a hand taps on what he could do, or equal cards shine. Each
/// touch ends that, and he is left in peace for a while.
class ContextAdvices : public PersistentSingleton<ContextAdvices> {
    COMPONENT(ContextAdvices, Component)

    void Created() override;

private:
    void Finger_Released();
    Routine Advise();  // again and again, as long as he does nothing
    void Show(const configuration::ContextAdviceAction& action);
    void Hide();

    RoutineHandle waiting_;
    std::string shown_;  // the action in progress; empty: none
};

}  // namespace kestrova::tutorial

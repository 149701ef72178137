#pragma once

#include "ui/controls/ui_event_button.h"

namespace kestrova::ui {

/// The button that ends a cutscene or a replay, for a finger that stays on it: nobody leaves by mistake.
class CinematicSkipControl : public Component {
    COMPONENT(CinematicSkipControl, Component)
    FIELD(Handle<Sprite>, ProgressBar)

    Event<> Skipped;

    void Created() override;

private:
    Routine Hold();

    RoutineHandle holding_;
};

}  // namespace kestrova::ui

#pragma once

#include "ui/controls/ui_event_button.h"

namespace kestrova::ui {

/// The button that skips a cutscene or a replay. The player must hold it down, so that he can't skip by mistake.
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

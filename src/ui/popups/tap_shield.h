#pragma once

#include "engine/templates/fields.h"
#include "engine/ui/rect.h"

namespace kestrova::ui {

/// Blocks taps for a moment after a popup or screen opens. Otherwise the second tap of a double tap would press a
/// button of the new popup, and might buy something.
class TapShield : public Component {
    COMPONENT(TapShield, Component)
    FIELD(float, Lasts, 0.35f)  // seconds

    void Enabled() override { Block(RealSeconds(Lasts)); }  // a popup may stop the game clock
    /// Blocks taps during `time`, e.g. Seconds(0.7). Replaces the time that is still running.
    void Block(Wait time) {
        blocking_.Stop();
        blocking_ = StartRoutine(BlockTaps(time));
    }

private:
    Routine BlockTaps(Wait time) {
        Cover(true);
        co_await time;
        Cover(false);
    }
    void Cover(bool isCovered) const { Object().Get<Hitbox>()->SetEnabled(isCovered); }

    RoutineHandle blocking_;
};

}  // namespace kestrova::ui

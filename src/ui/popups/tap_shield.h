#pragma once

#include "engine/templates/fields.h"
#include "engine/ui/rect.h"

namespace kestrova::ui {

/// Lies over a popup for a moment each time it opens: nobody taps what he has not seen yet. Without it, whoever taps a
/// button twice also presses what opens in its place, and pays.
class TapShield : public Component {
    COMPONENT(TapShield, Component)
    FIELD(float, Lasts, 0.35f)  // seconds

    void Enabled() override { StartRoutine(Rest()); }

private:
    Routine Rest() {
        Cover(true);
        co_await RealSeconds(Lasts);  // a popup may stop the game's time
        Cover(false);
    }
    void Cover(bool isCovered) const { Object().Get<Hitbox>()->SetEnabled(isCovered); }
};

}  // namespace kestrova::ui

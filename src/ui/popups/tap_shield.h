#pragma once

#include "engine/templates/fields.h"
#include "engine/ui/rect.h"

namespace kestrova::ui {

/// Blocks taps for a moment after a popup or screen opens. Otherwise the second tap of a double tap would press a
/// button of the new popup, and might buy something.
class TapShield : public Component {
    COMPONENT(TapShield, Component)
    FIELD(float, Lasts, 0.35f)  // seconds

    void Enabled() override { StartRoutine(BlockTaps()); }

private:
    Routine BlockTaps() {
        Cover(true);
        co_await RealSeconds(Lasts);  // a popup may stop the game clock
        Cover(false);
    }
    void Cover(bool isCovered) const { Object().Get<Hitbox>()->SetEnabled(isCovered); }
};

}  // namespace kestrova::ui

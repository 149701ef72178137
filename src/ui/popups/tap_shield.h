#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"

namespace kestrova::ui {

/// Lies over a popup that has come by itself and goes after a moment: nobody taps what he has not seen yet.
class TapShield : public Component {
    COMPONENT(TapShield, Component)
    FIELD(float, Lasts, 0.35f)  // seconds

    void Enabled() override {
        CallAfter(Lasts, [this] { Object().SetActive(false); });
    }
};

}  // namespace kestrova::ui

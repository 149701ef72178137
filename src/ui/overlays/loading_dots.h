#pragma once

#include "engine/core.h"

namespace kestrova::ui {

/// Dots behind the text of its label that come one by one, again and again, as long as they are shown.
class LoadingDots : public Component {
    COMPONENT(LoadingDots, Component)
    static constexpr float DOTS_INTERVAL = 0.5f;

    void Enabled() override;
};

}  // namespace kestrova::ui

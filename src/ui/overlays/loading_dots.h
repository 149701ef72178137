#pragma once

#include "engine/core.h"

namespace kestrova::ui {

/// Animates up to three dots behind the text of its label: "Loading..."
class LoadingDots : public Component {
    COMPONENT(LoadingDots, Component)
    static constexpr float DOTS_INTERVAL = 0.5f;

    void Enabled() override;
};

}  // namespace kestrova::ui

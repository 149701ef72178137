#pragma once

#include "engine/ui/pointer.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// Opens the link that the player taps in the text of the same object: "[url=https://…]more[/url]". Needs a Hitbox.
class UILabelLinkHandler : public Component, public PointerEvents {
    COMPONENT(UILabelLinkHandler, Component)
    void Clicked(Pointer& pointer) override;
};

}  // namespace kestrova::ui

#pragma once

#include "ui/controls/tabbed_view.h"
#include "ui/controls/ui_button_with_signs.h"
#include "ui/controls/ui_event_button_state_control.h"

namespace kestrova::ui {

/// Shows the game's buttons, for developers: ./play --screen GalleryButtons
class ButtonsGallery : public Component {
    COMPONENT(ButtonsGallery, Component)
    FIELD(std::vector<Handle<UIEventButtonStateControl>>, States)
    FIELD(Handle<UIButtonWithCounter>, Messages)
    FIELD(Handle<UIButtonWithMarker>, Offers)
    FIELD(Handle<Label>, Told)
    FIELD(Handle<AnimatedTabbedView>, Unfolding)

    void FirstFrame() override;

private:
    int messages_ = 3;
};

}  // namespace kestrova::ui

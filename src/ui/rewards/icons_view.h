#pragma once

#include "ui/controls/ui_event_button.h"

namespace kestrova::ui {

/// Icons in a row that say what they are when they are tapped: kinds of missions, classes of soldiers. Those for which the
/// template has no place are left out.
class IconsView : public Component {
    COMPONENT(IconsView, Component)
    FIELD(std::vector<Handle<Sprite>>, Icons)

    struct Icon {
        std::string Sprite;
        std::function<void()> Explain;
    };

    void Created() override;
    void Show(std::vector<Icon> icons);

private:
    std::vector<Icon> shown_;
};

}  // namespace kestrova::ui

#pragma once

#include "ui/controls/ui_event_button.h"

namespace kestrova::ui {

/// A row of icons, e.g. for types of missions. A tap on an icon explains it. Shows only as many icons as the template
/// has places.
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

#include "ui/popups/popup_resizer.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(PopupResizer)

void PopupResizer::LateFrame() {
    Message->FitSize();  // otherwise the window resizes one frame late
    Object().Get<Widget>()->Height = std::max(lowest_, std::ceil(Around + Message->Height));
}

}  // namespace kestrova::ui

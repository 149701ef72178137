#include "ui/text/label_link_handler.h"

#include "engine/templates/register_component.h"
#include "platform/platform.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UILabelLinkHandler)

void UILabelLinkHandler::Clicked(Pointer& pointer) {
    std::string link = Object().Get<Label>()->LinkAt(Affine(Object().World()).Inverse()(pointer.Position));
    std::erase(link, '"');
    if (!link.empty()) Platform::Get().OpenLink(link);
}

}  // namespace kestrova::ui

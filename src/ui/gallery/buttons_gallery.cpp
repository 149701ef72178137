#include "ui/gallery/buttons_gallery.h"

#include "engine/templates/register_component.h"
#include "ui/controls/ui_tab_page.h"

namespace kestrova::ui {

REGISTER_COMPONENT(ButtonsGallery)

void ButtonsGallery::FirstFrame() {
    for (std::size_t i = 0; i < States.size(); ++i) {
        States[i]->SetState(UIEventButtonState(i));
        Listen(States[i]->Click, [this, i] { Told->Text = States[i]->IsEnabled() ? "Done" : "Not yet"; });
    }
    Messages->UpdateCounter(messages_);
    Listen(Messages->Click, [this] { Messages->UpdateCounter(--messages_); });
    Offers->UpdateMarker(true);
    Listen(Offers->Click, [this] { Offers->UpdateMarker(false); });
    const Handle<UITabPage> page = Unfolding->Object().GetAbove<UITabPage>();
    Listen(page->Selected, [this] { Unfolding->Show(false); });
    Listen(page->Deselected, [this] { Unfolding->Hide(true); });
}

}  // namespace kestrova::ui

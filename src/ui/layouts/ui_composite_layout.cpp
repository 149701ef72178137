#include "ui/layouts/ui_composite_layout.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UICompositeLayout)
REGISTER_COMPONENT(UILayoutUpdating)

void UICompositeLayout::Created() {
    for (const Handle<Layout>& each : Layouts)
        Listen(each->Repositioned, [this] {
            if (repositionsLeft_-- == 1) Repositioned.Raise();
        });
}

void UICompositeLayout::Place() {
    repositionsLeft_ = int(Layouts.size());
    for (const Handle<Layout>& each : Layouts) each->RepositionNow();
}

void UILayoutUpdating::LateFrame() {
    if (TimeToGiveUp >= 0 && timePassed_ >= TimeToGiveUp) return;
    timePassed_ += GameClock().Delta;
    if (Layout->Object().IsActive()) Layout->Reposition();
}

}  // namespace kestrova::ui

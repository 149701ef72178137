#include "ui/popups/popup.h"

#include "engine/templates/register_component.h"
#include "ui/popups/popups_depth_manager.h"

namespace kestrova::ui {

REGISTER_COMPONENT(Popup)

void Popup::Created() {
    View->SetActive(false);
    if (CloseButton) Listen(CloseButton->Click, [this] { Hide(); });
}

void Popup::SetCaption(const std::string& caption) {
    if (Caption) Caption->Text = caption;
}

void Popup::Show() {
    AddDepthToPanels(-lastDepth_);
    isActive_ = true;
    View->SetActive(true);
    panels_ = Object().GetAllBelow<Panel>(Inactive::Included);
    AddDepthToPanels(manager_ ? manager_->RegisterForShowing(*this) : 0);
}

void Popup::Hide() {
    whileShown_.Disconnect();
    if (!isActive_) return;
    isActive_ = false;
    AddDepthToPanels(-lastDepth_);
    if (manager_) manager_->Unregister(*this);
    View->SetActive(false);
    Closed.Raise(*this);
}

void Popup::AddDepthToPanels(int depth) {
    for (const Handle<Panel>& panel : panels_)
        if (panel) panel->Depth += depth;
    lastDepth_ += depth;
}

}  // namespace kestrova::ui

#include "ui/controls/video_ads_button.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(VideoAdsButton)

void VideoAdsButton::Created() {
    Listen(WatchButton->Click, [this] { Click.Raise(); });
}

void VideoAdsButton::ShowContent(const std::string& content) {
    WatchButton->IsInteractable = true;
    Text->Object().SetActive(!content.empty());
    Text->Text = content;
}

void VideoAdsButton::ShowDisabled(const std::string& reasonText) {
    ShowContent(reasonText);
    WatchButton->IsInteractable = false;
}

}  // namespace kestrova::ui

#include "ui/controls/video_ads_button.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(VideoAdsButton)

void VideoAdsButton::Created() {
    Listen(WatchButton->Click, [this] { Click.Raise(); });
}

void VideoAdsButton::ShowContent(const std::string& content) {
    ShowPale(false);
    Text->Object().SetActive(!content.empty());
    Text->Text = content;
}

void VideoAdsButton::ShowDisabled(const std::string& reasonText) {
    ShowContent(reasonText);
    ShowPale(true);
}

void VideoAdsButton::ShowPale(bool isPale) const {
    WatchButton->Object().Get<Sprite>()->IsGrey = isPale;
    Text->Alpha = isPale ? 0.5f : 1;
}

}  // namespace kestrova::ui

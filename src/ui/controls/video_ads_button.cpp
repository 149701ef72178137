#include "ui/controls/video_ads_button.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(VideoAdsButton)

// Units of the button that the text can't use: the video icon, the frame
constexpr float besideText = 72, aboveText = 18;

void VideoAdsButton::Created() {
    Listen(WatchButton->Click, [this] { Click.Raise(); });
}

void VideoAdsButton::ShowContent(const std::string& content) {
    SetGrey(false);
    Text->Object().SetActive(!content.empty());
    if (Text->Text == content) return;
    Text->Text = content;
    Text->Fit = TextFit::Grow;
    const Widget& button = *Object().Get<Widget>();
    const glm::vec2 room = glm::vec2(button.Width, button.Height) - glm::vec2(besideText, aboveText);
    if (Text->PrintedSize().x <= room.x) return;
    Text->Fit = TextFit::Shrink;
    Text->Resize(room);
}

void VideoAdsButton::ShowDisabled(const std::string& reasonText) {
    ShowContent(reasonText);
    SetGrey(true);
}

void VideoAdsButton::SetGrey(bool isPale) const { WatchButton->Object().Get<Sprite>()->IsGrey = isPale; }

}  // namespace kestrova::ui

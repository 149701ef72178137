#pragma once

#include "engine/ui/controls.h"
#include "foundation/game/ad_placement.h"

#include <functional>

namespace kestrova::ui {

/// A button that offers a reward for watching a video.
class VideoAdsButton : public Component {
    COMPONENT(VideoAdsButton, Component)
    FIELD(Handle<Button>, WatchButton)
    FIELD(Handle<Label>, Text)

    Event<> Click;

    void Created() override;
    void ShowContent(const std::string& content = {});
    /// Turns the button grey. It still raises Click, so that the handler can say why there is no video.
    void ShowDisabled(const std::string& reasonText = {});

private:
    void SetGrey(bool isPale) const;
};

}  // namespace kestrova::ui

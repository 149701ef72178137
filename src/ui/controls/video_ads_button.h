#pragma once

#include "engine/ui/controls.h"
#include "foundation/game/ad_placement.h"

#include <functional>

namespace kestrova::ui {

/// Watch a video and get something for it.
class VideoAdsButton : public Component {
    COMPONENT(VideoAdsButton, Component)
    FIELD(Handle<Button>, WatchButton)
    FIELD(Handle<Label>, Text)

    Event<> Click;

    void Created() override;
    void ShowContent(const std::string& content = {});
    /// Pale, but a tap is heard: whoever offers the video says why there is none.
    void ShowDisabled(const std::string& reasonText = {});

private:
    void ShowPale(bool isPale) const;
};

}  // namespace kestrova::ui

#pragma once

#include "engine/ui/controls.h"
#include "foundation/game/social_network_name.h"

namespace kestrova::ui {

/// Buttons that call a social network, and its answers, for developers: ./play --screen GalleryNetworks
class SocialNetworkTester : public Component {
    COMPONENT(SocialNetworkTester, Component)
    FIELD(SocialNetworkName, Network, SocialNetworkName::Facebook)
    FIELD(Handle<Label>, State)
    FIELD(std::vector<Handle<Button>>, Deeds)
    FIELD(Handle<Label>, Answers)

    void FirstFrame() override;
    void Frame() override;

private:
    void Say(const std::string& text);  // also writes to the log
};

}  // namespace kestrova::ui

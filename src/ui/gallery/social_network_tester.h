#pragma once

#include "engine/ui/controls.h"
#include "foundation/game/social_network_name.h"

namespace kestrova::ui {

/// Drives a social network by hand and shows what it answers, for its developers: ./play --screen GalleryNetworks
class SocialNetworkTester : public Component {
    COMPONENT(SocialNetworkTester, Component)
    FIELD(SocialNetworkName, Network, SocialNetworkName::Facebook)
    FIELD(Handle<Label>, State)
    FIELD(std::vector<Handle<Button>>, Deeds)
    FIELD(Handle<Label>, Answers)

    void FirstFrame() override;
    void Frame() override;

private:
    void Say(const std::string& text);  // to the log, too
};

}  // namespace kestrova::ui

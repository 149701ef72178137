#pragma once

#include "foundation/game/social_network_name.h"
#include "ui/popups/popup_list.h"

namespace kestrova::social {

/// Friends who do not play yet, each with a button that invites him.
class PopupInviteFriends : public ui::PopupList {
    COMPONENT(PopupInviteFriends, PopupList)
    FIELD(Handle<Button>, LeadOnButton)  // where nobody is left to invite

    void Created() override;
    void Setup(SocialNetworkName network) { network_ = network; }
    void ShowExample() override;

protected:
    std::vector<ui::ListLine> Lines() override;
    void Begin() override;

private:
    SocialNetworkName network_ = SocialNetworkName::VK;
};

/// In the network's own window, or in this one.
void InviteThrough(SocialNetworkName network);

}  // namespace kestrova::social

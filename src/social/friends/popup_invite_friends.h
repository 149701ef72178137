#pragma once

#include "foundation/game/social_network_name.h"
#include "ui/popups/popup_list.h"

namespace kestrova::social {

/// Friends who don't play the game yet, each with a button that invites him.
class PopupInviteFriends : public ui::PopupList {
    COMPONENT(PopupInviteFriends, PopupList)
    FIELD(Handle<Button>, LeadOnButton)  // opens the leaderboards if no friend is left to invite

    void Created() override;
    void Setup(SocialNetworkName network) { network_ = network; }
    void ShowExample() override;

protected:
    std::vector<ui::ListLine> Lines() override;
    void Begin() override;

private:
    SocialNetworkName network_ = SocialNetworkName::VK;
};

/// Invites friends in the network's own window if it has one, otherwise in PopupInviteFriends.
void InviteThrough(SocialNetworkName network);

}  // namespace kestrova::social

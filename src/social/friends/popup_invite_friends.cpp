#include "social/friends/popup_invite_friends.h"

#include "engine/templates/register_component.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "social/friends/connecting.h"
#include "social/friends/invitations.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/leaderboards.h"
#include "ui/text/loc.h"

namespace kestrova::social {

REGISTER_COMPONENT(PopupInviteFriends)

using ui::ListLine, ui::ListRow, ui::Loc::GetTranslation;

static void Invite(SocialNetworkName network, const std::vector<std::string>& friends = {}) {
    model::ThePlayer().SocialConnections.Invite(
        network,
        {.Title = GetTranslation("Social", "InviteFriendsPopupCaption"),
         .Message = GetTranslation("Social", "InviteFriendsTextMessage"),
         .Friends = friends},
        [] { ui::UIHintController::ShowHint(GetTranslation("Social", "InvitationSent")); });
}

void PopupInviteFriends::Created() {
    PopupList::Created();
    LeadOnButton->Object().SetActive(true);
    Listen(LeadOnButton->Click, [this] {
        Hide();
        ui::ShowLeaderboards();
    });
}

void PopupInviteFriends::ShowExample() {
    Setup(SocialNetworkName::Facebook);
    LogInTo(network_);
    Show();
}

void PopupInviteFriends::Begin() {
    model::SocialConnections& connections = model::ThePlayer().SocialConnections;
    RefreshOn(connections.FriendsUpdated);
    connections.RefreshFriends();
}

std::vector<ListLine> PopupInviteFriends::Lines() {
    std::vector<ListLine> lines;
    const auto& friends = Platform::Get().SocialNetwork(EnumName(network_)).GetFriendsNotInApp();
    for (const platform::SocialNetworkUser& each : Invitations().WhoCanBeInvited(friends))
        lines.push_back({.Avatar = AvatarOf(each),
                         .Title = each.FullName(),
                         .Button = GetTranslation("Social", "SocialNetworkInviteFriendsButtonText"),
                         .Tapped = [this, id = each.Id](const ListRow&) {
                             Invite(network_, {id});
                             Invitations().Remember(id);
                             Refresh();
                         }});
    return lines;
}

void InviteThrough(SocialNetworkName network) {
    if (model::InfoOf(network).Invites == model::FriendInviteType::Native) return Invite(network);
    ui::ShowPopup<PopupInviteFriends>([&](PopupInviteFriends& popup) { popup.Setup(network); });
}

}  // namespace kestrova::social

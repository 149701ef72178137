#include "social/friends/popup_social_network_select.h"

#include "engine/templates/register_component.h"
#include "model/player/player.h"
#include "social/friends/connecting.h"
#include "social/friends/popup_invite_friends.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/friends.h"
#include "ui/text/loc.h"

namespace kestrova::social {

REGISTER_COMPONENT(PopupSocialNetworkSelect)

using ui::ListLine, ui::ListRow, ui::Loc::GetTranslation;

void PopupSocialNetworkSelect::Setup(bool isInvite, std::function<void(bool isConnected)> onClose) {
    isInvite_ = isInvite;
    onClose_ = std::move(onClose);
}

void PopupSocialNetworkSelect::Begin() {
    isConnected_ = false;
    Description->Text =
        GetTranslation("Social", isInvite_ ? "InviteFriendsDescription" : "SocialNetworkLoginText");
    model::Player& player = model::ThePlayer();
    RefreshOn(player.Authorization.LoginSucceeded);
    ListenWhileShown(player.SocialConnections.ConnectSucceeded, [this] { End(true); });
    ListenWhileShown(player.SocialConnections.ConnectFailed, [this] { End(false); });
}

void PopupSocialNetworkSelect::End(bool isConnected) {
    isConnected_ = isConnected;
    Hide();
}

void PopupSocialNetworkSelect::Hide() {
    PopupList::Hide();
    if (const auto answer = std::exchange(onClose_, {})) answer(isConnected_);
}

std::vector<ListLine> PopupSocialNetworkSelect::Lines() {
    const model::SocialConnections& connections = model::ThePlayer().SocialConnections;
    std::vector<ListLine> lines;
    for (const SocialNetworkName network :
         isInvite_ ? connections.GetNetworksForInvites() : connections.GetAvailableNetworks()) {
        if (!isInvite_ && connections.IsConnected(network)) continue;
        const model::SocialNetworkInfo& info = model::InfoOf(network);
        ListLine line{.Icon = info.PictureName, .Title = GetTranslation("Social", info.LocalizedName)};
        if (isInvite_) {
            line.Button = GetTranslation("Social", "SocialNetworkInviteFriendsButtonText");
            line.Tapped = [network](const ListRow&) { InviteThrough(network); };
        } else {
            if (!connections.IsExists(network))
                line.Values = {GoldValue(connections.FirstConnectReward().Real)};
            line.Button = GetTranslation("Social", "SocialNetworkLoginButtonText");
            line.Tapped = [network](const ListRow&) { LogInTo(network); };
        }
        lines.push_back(std::move(line));
    }
    return lines;
}

}  // namespace kestrova::social

namespace kestrova::ui {

void ShowNetworkSelection(std::function<void(bool isConnected)> onClose) {
    ShowPopup<social::PopupSocialNetworkSelect>([&](auto& popup) { popup.Setup(false, std::move(onClose)); });
}

void ShowInviteFriendsDialog() {
    const auto networks = model::ThePlayer().SocialConnections.GetNetworksForInvites();
    if (networks.size() == 1) return social::InviteThrough(networks[0]);
    ShowPopup<social::PopupSocialNetworkSelect>([](auto& popup) { popup.Setup(true); });
}

}  // namespace kestrova::ui

#include "social/friends/popup_social_network_groups.h"

#include "engine/templates/register_component.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "social/friends/connecting.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/friends.h"

namespace kestrova::social {

REGISTER_COMPONENT(PopupSocialNetworkGroups)

/// Connects a network first, since groups are offered only after a login.
void PopupSocialNetworkGroups::ShowExample() {
    model::ThePlayer().SocialConnections.Connect(SocialNetworkName::Facebook);
    Show();
}

void PopupSocialNetworkGroups::Begin() {
    ListenWhileShown(model::ThePlayer().SocialConnections.GroupsChanged, [this] {
        if (Lines().empty()) Hide();
        else Refresh();
    });
}

std::vector<ui::ListLine> PopupSocialNetworkGroups::Lines() { return GetGroupOffers(model::ThePlayer()); }

}  // namespace kestrova::social

bool kestrova::ui::ShowGroupsOnce() {
    const auto& player = model::ThePlayer();
    if (IsFirst(player.Rank()) || player.SocialConnections.AvailableGroups().empty()) return false;
    const std::string key = "HasSecondRank_" + player.Id();
    platform::Preferences& preferences = *Platform::Get().Preferences;
    if (preferences.GetString(key) == "True") return false;
    ShowPopup<social::PopupSocialNetworkGroups>();
    preferences.SetString(key, "True");
    return true;
}

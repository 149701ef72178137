#pragma once

#include "configuration/document/social_config.h"
#include "records/social_data.h"

namespace kestrova::model {

/// How players invite friends in a social network.
/// Native: the network's own window; Custom: a list in the game
ENUM(FriendInviteType, Native, Custom, NotAvailable)

/// Constant facts about a social network.
struct SocialNetworkInfo {
    SocialNetworkName Name;
    std::string LocalizedName;  // text key in the group Social
    std::string PictureName;    // for a card
    std::string IconName;       // for a row
    FriendInviteType Invites;
    std::optional<SocialConnectionData> SocialConnectionsData::* Connection;
    std::string PlayerSocialIdentity::* Id;
    // Null if the network has no groups.
    std::vector<std::string> configuration::SocialConfig::* GroupsToJoin = nullptr;
    std::string GroupName = {};  // text key in the group Social
    std::string GroupUrl = {};   // the group's id is appended
    /// Opening the page counts as joining, because the network does not report members
    bool IsGroupAPage = false;
};

const SocialNetworkInfo& InfoOf(SocialNetworkName network);

}  // namespace kestrova::model

#pragma once

#include "configuration/document/social_config.h"
#include "records/social_data.h"

namespace kestrova::model {

/// How players invite friends in a social network. Native: in a window of the network. Custom: with a list in the game.
ENUM(FriendInviteType, Native, Custom, NotAvailable)

/// Constant facts about a social network.
struct SocialNetworkInfo {
    SocialNetworkName Name;
    std::string LocalizedName;  // text key in the group Social
    std::string PictureName;    // a large picture, for cards
    std::string IconName;       // a small icon, for rows of a list
    FriendInviteType Invites;
    std::optional<SocialConnectionData> SocialConnectionsData::* Connection;
    std::string PlayerSocialIdentity::* Id;
    // Null if the network has no groups.
    std::vector<std::string> configuration::SocialConfig::* GroupsToJoin = nullptr;
    std::string GroupName = {};  // text key in the group Social
    std::string GroupUrl = {};   // beginning of the group's address; the group's id is appended
    /// If true, opening the group's page counts as joining, because the network does not report who has joined.
    bool IsGroupAPage = false;
};

const SocialNetworkInfo& InfoOf(SocialNetworkName network);

}  // namespace kestrova::model

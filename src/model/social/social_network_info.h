#pragma once

#include "configuration/document/social_config.h"
#include "records/social_data.h"

namespace kestrova::model {

/// How a social network lets its people invite friends.
ENUM(FriendInviteType, Native, Custom, NotAvailable)  // in its own window; in the game's list

/// What the game knows of a social network.
struct SocialNetworkInfo {
    SocialNetworkName Name;
    std::string LocalizedName;  // a text of the group Social
    std::string PictureName;    // for a card
    std::string IconName;       // for a row
    FriendInviteType Invites;
    std::optional<SocialConnectionData> SocialConnectionsData::* Connection;
    std::string PlayerSocialIdentity::* Id;
    // None: it has no groups.
    std::vector<std::string> configuration::SocialConfig::* GroupsToJoin = nullptr;
    std::string GroupName = {};  // a text of the group Social
    std::string GroupUrl = {};   // its id follows
    bool IsGroupAPage = false;   // opened, it is joined; the network never tells who has done so
};

const SocialNetworkInfo& InfoOf(SocialNetworkName network);

}  // namespace kestrova::model

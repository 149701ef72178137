#pragma once

#include "foundation/game/social_network_name.h"
#include "records/army_data.h"
#include "records/shop_data.h"

#include <variant>

namespace kestrova::model {

/// The player's connection to one social network.
struct SocialConnectionData {
    std::vector<std::string> JoinedGroups;
    std::string PlayerSocialId;
};
/// The player's connections. Empty for networks to which he has never connected.
struct SocialConnectionsData {
    std::optional<SocialConnectionData> Vk, Facebook, GameCenter, GooglePlay, AppleSignIn;
};

/// The player's ids in social networks. An id is empty if the player has no account in this network.
struct PlayerSocialIdentity {
    std::string VkId, FacebookId, GameCenterId, GooglePlayId, AppleSignInId;

    bool HasId(std::string_view id) const;
    const std::string& GetUserSocialNetworkId(SocialNetworkName network) const;
    friend bool operator==(const PlayerSocialIdentity&, const PlayerSocialIdentity&) = default;
};
std::string ToText(const PlayerSocialIdentity& identity);

/// A line of a leaderboard.
struct PlayerStats {
    std::string PlayerGameId;
    std::string PlayerName;
    model::PlayerSocialIdentity PlayerSocialIdentity;
    int BattlesWon = 0;
    std::string CampaignMissionId;
    std::string Country;
    int GameRating = 0;
};
struct LeaderboardsReceivedEventArgs {
    std::vector<PlayerStats> GlobalLeaderboard, RankLeaderboard, LocalLeaderboard;
};

/// A friend's soldier who can join the player's squad.
struct FriendSoldierHelpData {
    AbstractSoldierData SoldierData;
    std::string FriendGameId;
    PlayerSocialIdentity FriendSocialIdentity;
};
struct FriendSoldiersData {
    std::vector<model::SoldierData> Soldiers;
};
struct JoinGroupEventArgs {
    std::string GroupId;
    kestrova::Money Money;
};
struct SocialNetworkConnectEventArgs : PlayerResourcesEventArgs {
    std::optional<model::SocialConnectionData> SocialConnectionData;
};

// Messages in the player's inbox.
struct InboxItemData {
    std::string NotificationId;
};
struct TextMessageInboxItemData : InboxItemData {
    Dictionary<std::string, std::string> Texts, URLs;  // by language
};
struct FriendHelpInboxItemData : InboxItemData {
    PlayerSocialIdentity FriendSocialIdentity;
    int FriendGameRating = 0;
    int SkillPointsReward = 0;
};
struct LadderResultInboxItemData : InboxItemData {
    int LadderLevel = 0;
    std::string LadderName;
    int LadderPosition = 0;
    int LadderAwardedGroupIndex = 0;
    PlayerReward LadderReward;
    DateTime LadderFinishedAt;
};
struct SupplyPackPartInboxItemData : InboxItemData {
    configuration::SupplyPackName PackName{};
    int PartsCount = 0, PartNumber = 0;
    PlayerReward PartReward;
};
struct VipCampaignAutoCollectedRewardInboxItemData : InboxItemData {};
struct VipCampaignStageUnlockedInboxData : InboxItemData {};
struct GrantVipSubscriptionInboxItemData : InboxItemData {};
struct GirlCharactersUnlockedInboxItemData : InboxItemData {};
using AnyInboxItemData = std::variant<LadderResultInboxItemData, FriendHelpInboxItemData,
                                      TextMessageInboxItemData, VipCampaignAutoCollectedRewardInboxItemData,
                                      VipCampaignStageUnlockedInboxData, SupplyPackPartInboxItemData,
                                      GrantVipSubscriptionInboxItemData, GirlCharactersUnlockedInboxItemData>;

struct CollectNotificationEventArgs : PlayerResourcesEventArgs {
    ArsenalData Arsenal;
    TemporarySkills SkillTemporaryItems;
    std::optional<VipSubscriptionData> VipSubscription;
};

}  // namespace kestrova::model

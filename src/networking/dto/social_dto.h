#pragma once

#include "configuration/document/shop_config.h"
#include "foundation/game/player_reward.h"
#include "networking/dto/army_dto.h"

#include <optional>

namespace kestrova::networking {

// Records for friends, leaderboards and messages.

struct SocialConnectionDTO {
    RECORD(SocialConnectionDTO)
    FIELD(std::string, InternalId)
    FIELD(std::vector<std::string>, Groups)  // ids of the groups that the player has joined
};
struct SocialConnectionsDTO {
    RECORD(SocialConnectionsDTO)
    FIELD(Ref<SocialConnectionDTO>, Facebook)
    FIELD(Ref<SocialConnectionDTO>, Vk)
    FIELD(Ref<SocialConnectionDTO>, GameCenter)
    FIELD(Ref<SocialConnectionDTO>, Google)
    FIELD(Ref<SocialConnectionDTO>, Amazon)
    FIELD(Ref<SocialConnectionDTO>, Apple)
};
struct SocialConnectResponseDTO : PlayerResourcesDTO {
    RECORD(SocialConnectResponseDTO, PlayerResourcesDTO)
    FIELD(Ref<SocialConnectionDTO>, SocialConnection)
};
struct SocialConnectRequestDTO {
    RECORD(SocialConnectRequestDTO)
    FIELD(std::string, SocialId)
    FIELD(std::optional<std::vector<std::string>>, Friends)
};
struct OAuthConnectRequestDTO : SocialConnectRequestDTO {
    RECORD(OAuthConnectRequestDTO, SocialConnectRequestDTO)
    FIELD(std::string, ClientAccessToken)
};
struct GameCenterConnectRequestDTO : SocialConnectRequestDTO {
    RECORD(GameCenterConnectRequestDTO, SocialConnectRequestDTO)
    FIELD(std::string, GameCenterSignature)
    FIELD(std::string, PublicKeyUrl)
    FIELD(std::string, Salt)
    FIELD(std::uint64_t, SignatureTimestamp)
};

struct FriendSoldierHelpDTO {
    RECORD(FriendSoldierHelpDTO)
    FIELD(std::string, FriendId)
    FIELD(std::string, FriendFacebookId)
    FIELD(std::string, FriendVkId)
    FIELD(std::string, FriendGameCenterId)
    FIELD(std::string, FriendGoogleId)
    FIELD(std::string, FriendAmazonId)
    FIELD(std::string, FriendAppleId)
    FIELD(Ref<AbstractSoldierDTO>, FriendSoldier)
};
struct FriendSoldiersDTO {
    RECORD(FriendSoldiersDTO)
    FIELD(std::vector<Ref<SoldierDTO>>, Soldiers)
};
struct PlayerStatsDTO {
    RECORD(PlayerStatsDTO)
    FIELD(std::string, PlayerId)
    FIELD(std::string, PlayerName)
    FIELD(std::string, Country)
    FIELD(int, BattlesWon)
    FIELD(int, GameRating)
    FIELD(std::string, FacebookId)
    FIELD(std::string, VkId)
    FIELD(std::string, GameCenterId)
    FIELD(std::string, GoogleId)
    FIELD(std::string, AmazonId)
    FIELD(std::string, AppleId)
    FIELD(std::string, CampaignMissionId)
};
struct LeaderboardsDTO {
    RECORD(LeaderboardsDTO)
    FIELD(std::vector<Ref<PlayerStatsDTO>>, GlobalLeaderboard)
    FIELD(std::vector<Ref<PlayerStatsDTO>>, RankLeaderboard)
    FIELD(std::vector<Ref<PlayerStatsDTO>>, LocalLeaderboard)
};

}  // namespace kestrova::networking

#pragma once

#include "networking/dto/shop_dto.h"

#include <optional>

namespace kestrova::networking {

// Records for the messages in the player's inbox.

struct NotificationDTO {
    ABSTRACT_RECORD(NotificationDTO)
    FIELD(std::string, Id)
    FIELD(DateTime, CreatedAt)
};
struct CollectableNotificationDTO : NotificationDTO {
    ABSTRACT_RECORD(CollectableNotificationDTO, NotificationDTO)
    FIELD(bool, IsCollected)
};
struct TextNotificationDTO : CollectableNotificationDTO {
    RECORD(TextNotificationDTO, CollectableNotificationDTO)
    FIELD((Dictionary<std::string, std::string>), LocalizedText)  // by language
    FIELD((Dictionary<std::string, std::string>), LocalizedUrls)
};
struct LadderResultNotificationDTO : CollectableNotificationDTO {
    RECORD(LadderResultNotificationDTO, CollectableNotificationDTO)
    FIELD(std::string, LadderName)
    FIELD(int, LadderPosition)
    FIELD(int, AwardedGroupIndex)
    FIELD(int, LadderLevel)
    FIELD(PlayerReward, LadderReward)
    FIELD(DateTime, LadderFinishedAt)
};
struct SupplyPackPartNotificationDTO : CollectableNotificationDTO {
    RECORD(SupplyPackPartNotificationDTO, CollectableNotificationDTO)
    FIELD(configuration::SupplyPackName, PackName)
    FIELD(int, PartsCount)
    FIELD(int, PartNumber)
    FIELD(PlayerReward, PartReward)
};
struct FriendSoldierHelpNotificationDTO : CollectableNotificationDTO {
    RECORD(FriendSoldierHelpNotificationDTO, CollectableNotificationDTO)
    FIELD(std::string, ConsumerFacebookId)
    FIELD(std::string, ConsumerVkId)
    FIELD(std::string, ConsumerGameCenterId)
    FIELD(std::string, ConsumerGoogleId)
    FIELD(std::string, ConsumerAmazonId)
    FIELD(std::string, ConsumerAppleId)
    FIELD(int, ConsumerGameRating)
    FIELD(int, SkillPointsReward)
};
struct GirlCharactersUnlockedNotificationDTO : CollectableNotificationDTO {
    RECORD(GirlCharactersUnlockedNotificationDTO, CollectableNotificationDTO)
};
struct GrantVipSubscriptionNotificationDTO : CollectableNotificationDTO {
    RECORD(GrantVipSubscriptionNotificationDTO, CollectableNotificationDTO)
};
struct VipCampaignAutoCollectedRewardNotificationDTO : CollectableNotificationDTO {
    RECORD(VipCampaignAutoCollectedRewardNotificationDTO, CollectableNotificationDTO)
};
struct VipCampaignStageUnlockedNotificationDTO : CollectableNotificationDTO {
    RECORD(VipCampaignStageUnlockedNotificationDTO, CollectableNotificationDTO)
};
struct CollectNotificationResponseDTO : PlayerResourcesDTO {
    RECORD(CollectNotificationResponseDTO, PlayerResourcesDTO)
    FIELD(Ref<ArsenalDTO>, Arsenal)
    FIELD(Ref<VipSubscriptionDTO>, VipSubscription)
};

}  // namespace kestrova::networking

#pragma once

#include "configuration/document/ad_config.h"
#include "configuration/document/shop_config.h"
#include "foundation/battle/battle_info.h"
#include "foundation/game/chest_quality.h"
#include "foundation/game/offer_type.h"
#include "foundation/game/player_records.h"
#include "networking/dto/base_dto.h"

#include <optional>

namespace kestrova::networking {

// Records for chests, offers, purchases, VIP subscriptions, ads and play time.

struct InventorySlotItemDTO {
    ABSTRACT_RECORD(InventorySlotItemDTO)
    FIELD(int, SlotIndex)
    FIELD(int, ItemsCount)
};
struct ChestSlotItemDTO : InventorySlotItemDTO {
    RECORD(ChestSlotItemDTO, InventorySlotItemDTO)
    FIELD(kestrova::ChestQuality, ChestQuality)
};
struct InventoryDTO {
    RECORD(InventoryDTO)
    FIELD(std::vector<Ref<InventorySlotItemDTO>>, SlotItems)
};

/// Sells chests in the shop. Some providers also have free chests.
struct ChestProviderDTO {
    RECORD(ChestProviderDTO)
    FIELD(std::string, Id)
};
struct LimitedFreeChestProviderDTO : ChestProviderDTO {
    RECORD(LimitedFreeChestProviderDTO, ChestProviderDTO)
    FIELD(DateTime, LastFreeCollectedAt)
};
struct DailyLimitedFreeChestProviderDTO : LimitedFreeChestProviderDTO {
    RECORD(DailyLimitedFreeChestProviderDTO, LimitedFreeChestProviderDTO)
    FIELD(int, FreeCollectedToday)
};
struct LimitedPaidChestProviderDTO : ChestProviderDTO {
    RECORD(LimitedPaidChestProviderDTO, ChestProviderDTO)
    FIELD(DateTime, LastPurchasedAt)
};
struct ChestProgressDTO {
    RECORD(ChestProgressDTO)
    FIELD(std::vector<Ref<ChestProviderDTO>>, ChestProviders)
};
struct SupplyChestsResponseDTO : PlayerResourcesDTO {
    RECORD(SupplyChestsResponseDTO, PlayerResourcesDTO)
    FIELD(Ref<ChestProgressDTO>, ChestProgress)
    FIELD(Ref<InventoryDTO>, Inventory)
};

struct OfferDTO {
    RECORD(OfferDTO)
    FIELD(std::string, Id)
    FIELD(std::string, PackId)
    FIELD(std::string, BannerIcon)
    FIELD(std::string, ProductIcon)
    FIELD(OfferType, Type)
    FIELD(TimeSpan, RemainingTime)
    FIELD(PlayerReward, Reward)
};
struct OfferProgressDTO {
    RECORD(OfferProgressDTO)
    FIELD(DateTime, WaitingNextOffersAt)  // not set if no further offers are expected
    FIELD(std::vector<Ref<OfferDTO>>, Offers)
};

struct SupplyPackDTO {
    RECORD(SupplyPackDTO)
    FIELD(std::string, Id)
    FIELD(configuration::SupplyPackName, Name)
    FIELD(DateTime, ActivatedAt)
};
struct SupplyPackProgressDTO {
    RECORD(SupplyPackProgressDTO)
    FIELD(std::vector<Ref<SupplyPackDTO>>, SupplyPacks)
};
struct PromotedPacksStateDTO {
    RECORD(PromotedPacksStateDTO)
    FIELD(bool, IsStarterPackPurchased)
    FIELD(bool, IsOfficerPackPurchased)
    FIELD(bool, IsXmasPackPurchased)
    FIELD(bool, IsSpringPackPurchased)
    FIELD(bool, IsSupplyPackAustriaPurchased)
};

struct VipSubscriptionDTO {
    RECORD(VipSubscriptionDTO)
    FIELD(std::string, Id)
    FIELD(Ref<QuickTimer>, Timer)
};
struct BuyVipSubscriptionResponseDTO : PlayerResourcesDTO {
    RECORD(BuyVipSubscriptionResponseDTO, PlayerResourcesDTO)
    FIELD(Ref<VipSubscriptionDTO>, VipSubscription)
};
struct CollectRewardOperationDTO : PlayerResourcesDTO {
    RECORD(CollectRewardOperationDTO, PlayerResourcesDTO)
    FIELD(std::vector<PlayerReward>, Rewards)
    FIELD(Ref<ArsenalDTO>, Arsenal)
    FIELD(Ref<VipSubscriptionDTO>, VipSubscription)
};

struct AdRewardDTO {
    RECORD(AdRewardDTO)
    FIELD(configuration::AdRewardName, Name)
    FIELD(int, Advance)
};
struct BattleConsumableAdRewardDTO : AdRewardDTO {
    RECORD(BattleConsumableAdRewardDTO, AdRewardDTO)
    FIELD((Dictionary<BattleConsumableName, int>), AvailableRewards)
};
struct BattleBonusAdRewardDTO : AdRewardDTO {
    RECORD(BattleBonusAdRewardDTO, AdRewardDTO)
    FIELD(PlayerReward, BonusReward)
};
struct AdRewardsDTO {
    RECORD(AdRewardsDTO)
    FIELD(int, AvailableAdTickets)
    FIELD(std::vector<Ref<AdRewardDTO>>, Rewards)
};
struct ApplyAdRewardResponseDTO : PlayerResourcesDTO {
    RECORD(ApplyAdRewardResponseDTO, PlayerResourcesDTO)
    FIELD(Ref<AdRewardsDTO>, AdRewards)
    FIELD(Ref<ArmyDTO>, Army)
    FIELD(Ref<ArsenalDTO>, Arsenal)
    FIELD(Ref<RecruitingFieldDTO>, RecruitingField)
    FIELD(Ref<VipSubscriptionDTO>, VipSubscription)
};

struct IngameTimeProgressDTO {
    RECORD(IngameTimeProgressDTO)
    FIELD(TimeSpan, OverallTime)
    FIELD(TimeSpan, TrackingInterval)
    FIELD(std::vector<std::string>, CollectedRewardIds)
    FIELD(Ref<QuickTimer>, RenewalTimer)
    FIELD(std::vector<IngameTimeReward>, PossibleRewards)
};

/// A purchase charged by the device's store.
struct PurchaseRequestDTO {
    RECORD(PurchaseRequestDTO)
    FIELD((Dictionary<std::string, std::string>), PurchaseProperties)
    FIELD(Ref<IInAppPurchaseContext>, Context)
};
struct IAPPurchaseDTO : PlayerResourcesDTO {
    RECORD(IAPPurchaseDTO, PlayerResourcesDTO)
    FIELD(int, IAPCount)
    FIELD(Decimal, IAPTotalUSD)
    FIELD(double, GoldMultiplier)
    FIELD(Ref<ArmyDTO>, Army)
    FIELD(Ref<ArsenalDTO>, Arsenal)
    FIELD(PromotedPacksStateDTO, PromotedPacks)
    FIELD(Ref<SupplyPackProgressDTO>, SupplyPackProgress)
    FIELD(Ref<InventoryDTO>, Inventory)
    FIELD(int, InboxNotifications)
    FIELD(int, SocialInboxNotifications)
};

}  // namespace kestrova::networking

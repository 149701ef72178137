#pragma once

#include "foundation/battle/battle_info.h"
#include "foundation/game/chest_quality.h"
#include "foundation/game/offer_type.h"
#include "foundation/game/player_reward.h"
#include "foundation/timers/runnable.h"
#include "records/army_data.h"
#include "records/base_data.h"

#include <variant>

namespace kestrova::configuration {
enum class AdRewardName : std::int32_t;
enum class SupplyPackName : std::int32_t;
}  // namespace kestrova::configuration

namespace kestrova::model {

/// A slot of the chest inventory with chests of one kind.
struct ChestSlotItemData {
    int SlotIndex = 0;
    int ItemsCount = 0;
    kestrova::ChestQuality ChestQuality{};
};
struct InventoryData {
    std::vector<ChestSlotItemData> SlotItems;
};

// Providers sell or give away chests of one kind.
struct ChestProviderData {
    std::string Id;
};
struct LimitedFreeChestProviderData : ChestProviderData {
    DateTime LastFreeCollectedAt;
};
struct DailyLimitedFreeChestProviderData : LimitedFreeChestProviderData {
    int FreeCollectedToday = 0;
};
struct LimitedPaidChestProviderData : ChestProviderData {
    DateTime LastPurchasedAt;
};
using AnyChestProviderData = std::variant<ChestProviderData, LimitedFreeChestProviderData,
                                          DailyLimitedFreeChestProviderData, LimitedPaidChestProviderData>;
using ChestProvidersData = std::vector<AnyChestProviderData>;

struct SupplyPackData {
    std::string Id;
    configuration::SupplyPackName Name{};
    DateTime ActivatedAt;
};
struct SupplyPackProgressData {
    std::vector<SupplyPackData> SupplyPacks;
};

struct OfferData {
    std::string Id;
    std::string PackId;  // selects the offer's texts and pictures
    std::string BannerIcon, ProductIcon;
    OfferType Type{};
    PlayerReward Reward;
    SimpleTimer Timer;
};
struct OffersCollectionData {
    std::vector<OfferData> Offers;
    std::optional<SimpleTimer> WaitingNextOffersAt;  // empty if no further offers are expected
};

struct VipSubscriptionData {
    std::string Id;
    Ref<QuickTimer> Timer = New<QuickTimer>();
};

/// The reward still available for a video ad of one kind.
struct AdRewardData {
    configuration::AdRewardName Name{};
    int Advance = 0;           // above 0 if the reward is available now
    PlayerReward BonusReward;  // only for ads after a battle
    /// Only for ads before a battle: how often each consumable can be refilled
    Dictionary<BattleConsumableName, int> AvailableRewards;
};
struct AdRewardsData {
    int AvailableAdTickets = 0;
    std::vector<AdRewardData> AdRewardDatas;
};

/// The player's progress towards the rewards for play time.
struct IngameTimeProgressData {
    TimeSpan OverallTime, TrackingInterval;
    std::vector<std::string> CollectedRewards;
    Ref<QuickTimer> RenewalTimer = New<QuickTimer>();
    std::vector<IngameTimeReward> PossibleRewards;
};

struct VipSubscriptionEventArgs : PlayerResourcesEventArgs {
    std::optional<model::VipSubscriptionData> VipSubscriptionData;
};
struct ChestSuppliedEventArgs : PlayerResourcesEventArgs {
    model::InventoryData InventoryData;
    ChestProvidersData ChestProviders;
};
/// The content of a chest and the player's state after opening it.
struct CollectRewardOperationEventArgs : PlayerResourcesEventArgs {
    std::vector<PlayerReward> Rewards;
    ArsenalData Arsenal;
    std::optional<VipSubscriptionData> VipSubscription;
    TemporarySkills SkillTemporaryItems;
};
struct ResourceProductOperationEventArgs : PlayerResourcesEventArgs {
    std::string ProductId;
};
struct ApplyAdRewardEventArgs : PlayerResourcesEventArgs {
    AdRewardsData AdRewards;
    std::optional<VipSubscriptionData> VipSubscription;
    model::TrainingFieldData TrainingFieldData;
    model::ArmyData ArmyData;
    model::ArsenalData ArsenalData;
};
struct PurchaseConfirmedEventArgs : PlayerResourcesEventArgs {
    int IAPCount = 0;
    Decimal IAPTotalUSD;
    double GoldMultiplier = 1;
    model::InventoryData InventoryData;
    bool IsStarterPackPurchased = false;
    bool IsSupplyPackAustriaPurchased = false;
    SupplyPackProgressData SupplyPackProgress;
    int InboxNotifications = 0, SocialInboxNotifications = 0;
    ArmyData Army;
};

}  // namespace kestrova::model

#pragma once

#include "records/battle_data.h"
#include "records/missions_data.h"
#include "records/shop_data.h"
#include "records/social_data.h"

namespace kestrova::model {

/// The player's whole state on the server.
struct PlayerProfileData {
    std::string Id;
    std::string Name;
    int RenamesCount = 0;
    kestrova::Money Money;
    int SkillPoints = 0;
    int SoldierExperience = 0;
    int GameRating = 0;
    int AttacksCount = 0;
    int BattlesWon = 0;
    int PvPWon = 0, PvPLost = 0;
    model::ArmyData ArmyData;
    model::TrainingFieldData TrainingFieldData;
    model::SocialConnectionsData SocialConnectionsData;
    std::string Group;
    std::optional<std::vector<std::string>> TutorialProgress;  // empty if he has not completed any lesson
    std::vector<std::string> ContextTutorialProgress;
    model::MilitaryBaseData MilitaryBaseData;
    BattlePreparingState BattlePreparingStateData;  // null if no battle is in progress
    int IAPCount = 0;
    Decimal IAPTotalUSD;
    double GoldMultiplier = 1;
    DateTime RegistrationDate;
    model::CampaignProgressData CampaignProgressData;
    model::FarmProgressData FarmProgressData;
    model::RaidProgressData RaidProgressData;
    model::BossProgressData BossProgressData;
    model::VipCampaignProgressData VipCampaignProgressData;
    model::DailyBossProgressData DailyBossProgressData;
    model::SupplyPackProgressData SupplyPackProgressData;
    DateTime StrongBoxLastCollect;
    std::string Country;
    bool IsRatedUs = false;
    std::optional<model::VipSubscriptionData> VipSubscriptionData;
    bool IsTestMode = false;
    bool IsAnalyticsDisabled = false;
    AdRewardsData AdRewards;
    InventoryData Inventory;
    model::ChestProvidersData ChestProvidersData;
    bool IsStartedPackPurchased = false;
    bool IsSarnethAdvertAvailable = false;
    bool IsSupplyPackAustriaPurchased = false;
    bool IsGDPRAccepted = false;
    bool ShouldBeAskedForReset = false;
    OffersCollectionData Offers;
    model::IngameTimeProgressData IngameTimeProgressData;
};
/// Shared instead of copied, since profiles are large.
using PlayerProfile = std::shared_ptr<const PlayerProfileData>;

struct PlayerNameChangedEventArgs : PlayerResourcesEventArgs {
    std::string Name;
};

/// The result of a wave, with the player's profile after it.
struct BattleLogReceivedEventArgs {
    std::shared_ptr<const model::BattleData> BattleData;
    PlayerProfile Profile;  // its BattlePreparingStateData is the next wave, or null after the last one
    int InboxNotificationsCount = 0;
    int SocialInboxNotificationsCount = 0;
};

}  // namespace kestrova::model

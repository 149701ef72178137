#pragma once

#include "model/army/army.h"
#include "model/base/military_base.h"
#include "model/base/recruitment_field.h"
#include "model/base/strong_box.h"
#include "model/base/workbench.h"
#include "records/authorization_events.h"
#include "model/missions/arena.h"
#include "model/missions/bosses.h"
#include "model/missions/campaign.h"
#include "model/missions/daily_boss_progress.h"
#include "model/missions/farm.h"
#include "model/missions/ladder.h"
#include "model/missions/vip_campaign_chain.h"
#include "model/player/player_name.h"
#include "model/player/player_resources.h"
#include "model/shop/ad_rewards.h"
#include "model/shop/battle_vip_reward_storage.h"
#include "model/shop/chest_progress.h"
#include "model/shop/ingame_time_tracking.h"
#include "model/shop/inventory.h"
#include "model/shop/offers.h"
#include "model/shop/revenue_multiplier.h"
#include "model/shop/supply_packs.h"
#include "model/shop/vip_subscription.h"
#include "model/social/inbox.h"
#include "model/social/social_connections.h"

namespace kestrova::networking {
class ComponentContainer;
}

namespace kestrova::model {

/// The services that Player needs. They must outlive it.
struct PlayerServices {
    networking::ComponentContainer& Components;
    AuthorizationEvents& Authorization;
    MissionStorageContainer& MissionStorages;
    IMetronome& Metronome;
    std::function<std::string()> ServerName = [] { return std::string(); };
};

struct VipSubscriptionChangedEventArgs {
    bool IsRewardVip = false;
    bool NotifyWithHint = true;
};

/// The player's whole state. Each profile from the server updates this object. To keep a screen up to date, subscribe
/// to the events of the part that it shows.
class Player : public IHasRunnables {
public:
    explicit Player(const PlayerServices& surroundings);
    Player(const Player&) = delete;
    Player& operator=(const Player&) = delete;
    ~Player() override;

    Event<> Updated;  // raised after a whole profile was applied
    Event<> GameRatingUpdated;
    Event<const VipSubscriptionChangedEventArgs&> VipSubscriptionChanged;
    Event<> TutrialProgressUpdated;
    Event<> ProgressReset;  // raised when the player has deleted his progress; the game must log in again

    AuthorizationEvents& Authorization;
    BattleEntrances Battles;  // set by the game's start-up

    // Don't reorder: later members use earlier ones in their constructors and destructors.
    PlayerResources Resources;
    model::RevenueMultiplier RevenueMultiplier;
    PlayerName Name;
    model::AdRewards AdRewards;
    model::MilitaryBase MilitaryBase;
    model::Army Army;
    model::StrongBox StrongBox;
    model::RecruitmentField RecruitmentField;
    model::Campaign Campaign;
    model::Farm Farm;
    model::Bosses Bosses;
    model::Ladder Ladder;
    model::DailyBossProgress DailyBossProgress;
    model::VipCampaignChain VipCampaignChain;
    model::Arena Arena;
    model::SupplyPacks SupplyPacks;
    model::Inventory Inventory;
    model::Workbench Workbench;
    model::ChestProgress ChestProgress;
    model::SocialConnections SocialConnections;
    model::Inbox Inbox;
    OffersCollection Offers;
    model::IngameTimeTracking IngameTimeTracking;
    BattleVipRewardStorage BattleVipReward;

    /// The last profile from the server. The data for which Player has separate members, such as Army, are empty.
    const PlayerProfileData& Profile() const { return profile_; }
    const std::string& Id() const { return profile_.Id; }
    bool IsLoggedIn() const { return isLoggedIn_; }
    /// False if an exception has interrupted Update. The player's state is then inconsistent, so create a new game.
    bool IsConsistent() const { return isConsistent_; }
    int GameRating() const { return profile_.GameRating; }
    PlayerRank Rank() const;
    int PvPBattles() const { return profile_.PvPWon + profile_.PvPLost; }
    bool HasPurchases() const { return profile_.IAPCount > 0; }
    bool IsGDPRAccepted() const { return profile_.IsGDPRAccepted; }
    const BattlePreparingState& PendingBattle() const { return profile_.BattlePreparingStateData; }
    void SetPendingBattle(BattlePreparingState state);
    void ClearCurrentMissionData(const Pending& order);  // `order`: the request to leave the battle
    const model::VipSubscription& VipSubscription() const { return *vipSubscription_; }
    Runnables GetRunnables() const override;
    /// The launcher for this kind of battle. Null for a kind that this version of the game does not know.
    BattleLauncher* FindLauncher(BattleType type);

    /// Applies a whole profile. If this throws, only some parts of the player are updated, see IsConsistent.
    void Update(const PlayerProfileData& profile);
    void SetInAppStats(const PurchaseConfirmedEventArgs& purchase);

    // The lessons that the player has completed.
    const std::vector<std::string>& TutorialProgress() const { return tutorialProgress_; }
    std::vector<std::string> GetTutorialPartsLeft() const;  // lessons that the player has not completed yet
    bool IsTutorialPartLeft(std::string_view part) const;
    std::vector<std::string> GetContextTutorialPartsLeft() const;
    void CompleteTutorialPart(const std::string& part);
    void CompleteContextTutorialPart(const std::string& part);

    void ResetGameProgress();
    void DeclineGameProgressReset();
    void AcceptGDPR();

    /// Buys the subscription. Returns false if the request queue is full.
    bool AddVipSubscription(const std::string& subscriptionId);
    /// Replaces the subscription. If `data` is empty, the player has none.
    void UpdateVipSubscription(const std::optional<VipSubscriptionData>& data);
    void SetAndUpdateVipSubscriptionFromReward(const VipSubscriptionData& data, const Pending& order = {});
    /// Activates a subscription from a reward. Its duration is added to the remaining time of the present one.
    void SetAndUpdateVipSubscriptionFromReward(const std::string& subscriptionId, const Pending& order = {});

private:
    void ListenToAuthorization();
    void SetVipSubscription(std::optional<VipSubscriptionData> data);
    void ChangeVipSubscription(const std::optional<VipSubscriptionData>& data, bool isReward);
    void VipSubscription_Expired();
    void UpdateTutorials(const PlayerProfileData& profile, bool isAnotherPlayer);
    /// Returns whether the profile belongs to another player than before.
    bool SetProfile(const PlayerProfileData& profile);
    void ResetGameProgress_Succeeded();

    networking::PlayerComponent& component_;
    std::function<std::string()> serverName_;
    PlayerProfileData profile_;  // see Profile
    bool isLoggedIn_ = false;
    bool isConsistent_ = true;
    bool isFirstProfile_ = true;
    std::shared_ptr<model::VipSubscription> vipSubscription_ = std::make_shared<model::VipSubscription>();
    std::vector<std::string> tutorialProgress_, contextTutorialProgress_;
    PendingChanges<BattlePreparingState> battleChanges_;
    PendingChanges<std::optional<VipSubscriptionData>> subscriptionChanges_;
    /// Completed context lessons whose requests are pending
    PendingChanges<std::vector<std::string>> lessonChanges_;
    Connection authorization_, expired_, answers_;
};

/// The player of the running game. Throws InvalidOperationError if there is none.
Player& ThePlayer();

}  // namespace kestrova::model

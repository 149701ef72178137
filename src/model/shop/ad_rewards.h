#pragma once

#include "foundation/event.h"
#include "records/shop_data.h"
#include "networking/components/shop_component.h"

namespace kestrova::model {

class Player;

/// The rewards that the player can still get for watching video ads. Each reward costs tickets, which he earns in
/// battles.
class AdRewards {
public:
    AdRewards(Player& player, networking::AdWatchingRewardComponent& component)
        : player_(player), component_(component) {}

    Event<const AdRewardsData&> AdWatchingRewardReceived;
    Event<> Updated;

    const std::vector<AdRewardData>& AdRewardDatas() const { return data_.AdRewardDatas; }
    bool HasAvailableAdRewardTickets() const;
    int RequiredBattlesCountForReceiptVideo() const;  // battles until a video is available
    const AdRewardData* GetRewardData(configuration::AdRewardName name) const;  // null if there is none
    bool CanReceiveAdReward(configuration::AdRewardName name) const;

    void Update(const AdRewardsData& data);

    // Request the reward after the player has watched a video. `provider` is the number of the ad network.
    void RequestTrainSoldierReward(int soldierId, int provider);
    void RequestHealSoldierReward(int soldierId, int provider);
    void RequestGenerateRookiesReward(int provider);
    void RequestVipSubscriptionReward(int provider);
    void RequestResourceReward(ResourceType type, int amount, int provider);
    void RequestBattleConsumableReward(BattleConsumableName consumable, int provider);
    void RequestBattleBonusReward(int provider);
    void RequestGradeUpSoldierReward(int provider);
    void RequestGradeUpSkillReward(int provider);

private:
    using Apply = std::function<void(const ApplyAdRewardEventArgs&)>;
    void SendRewardRequest(const networking::AdWatchingRewardComponent::ApplyRequest& request,
                           const Apply& apply = {});
    Apply MakeArmyUpdate() const;

    Player& player_;
    networking::AdWatchingRewardComponent& component_;
    AdRewardsData data_;
    Connection answers_;
};

}  // namespace kestrova::model

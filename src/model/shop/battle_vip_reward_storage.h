#pragma once

#include "records/shop_data.h"

namespace kestrova::model {

class Player;

/// Stores a VIP subscription that the player has won in a battle. Apply activates it when the game has shown it to him.
class BattleVipRewardStorage {
public:
    explicit BattleVipRewardStorage(Player& player) : player_(player) {}

    bool HasVipSubscriptionReward() const { return reward_.has_value(); }
    void AddVipReward(const VipSubscriptionData& reward) { reward_ = reward; }
    void Apply();

private:
    Player& player_;
    std::optional<VipSubscriptionData> reward_;
};

}  // namespace kestrova::model

#pragma once

#include "records/shop_data.h"

namespace kestrova::model {

class Player;

/// Holds a VIP subscription won in battle until the game has shown it to the player.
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

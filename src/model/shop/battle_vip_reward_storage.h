#pragma once

#include "records/shop_data.h"

namespace kestrova::model {

class Player;

/// A subscription that was won in battle. It begins when the player has been congratulated.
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

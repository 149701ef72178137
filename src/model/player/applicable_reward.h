#pragma once

#include "foundation/event.h"
#include "foundation/game/reward_utils.h"

#include <functional>

namespace kestrova::model {

class Player;
struct CollectRewardOperationEventArgs;

/// A reward from a chest. The shown balances only change in Apply, when the player has seen the reward.
class ApplicableReward {
public:
    ApplicableReward(PlayerReward value, std::function<void()> effect)
        : Value(std::move(value)), effect_(std::move(effect)) {}

    Event<> Applied;

    const PlayerReward Value;
    std::vector<PlayerRewardComponent> Components() const { return GetComponents(Value); }
    void Apply() {  // further calls have no effect
        const auto effect = std::exchange(effect_, {});
        if (!effect) return;
        effect();
        Applied.Raise();
    }

private:
    std::function<void()> effect_;
};
using ApplicableRewards = std::vector<std::shared_ptr<ApplicableReward>>;

/// Creates an ApplicableReward for each part of a chest's content.
ApplicableRewards CreateApplicableRewards(Player& player, const CollectRewardOperationEventArgs& answer);

}  // namespace kestrova::model

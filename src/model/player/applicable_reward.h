#pragma once

#include "foundation/event.h"
#include "foundation/game/reward_utils.h"

#include <functional>

namespace kestrova::model {

class Player;
struct CollectRewardOperationEventArgs;

/// A reward from a chest. Its effect on the shown balances is delayed until the player has seen it.
class ApplicableReward {
public:
    ApplicableReward(PlayerReward value, std::function<void()> effect)
        : Value(std::move(value)), effect_(std::move(effect)) {}

    Event<> Applied;

    const PlayerReward Value;
    std::vector<PlayerRewardComponent> Components() const { return GetComponents(Value); }
    void Apply() {  // has an effect only once
        const auto effect = std::exchange(effect_, {});
        if (!effect) return;
        effect();
        Applied.Raise();
    }

private:
    std::function<void()> effect_;
};
using ApplicableRewards = std::vector<std::shared_ptr<ApplicableReward>>;

/// Creates one for each part of a chest's content.
ApplicableRewards CreateApplicableRewards(Player& player, const CollectRewardOperationEventArgs& answer);

}  // namespace kestrova::model

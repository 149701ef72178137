#pragma once

#include "foundation/event.h"
#include "foundation/game/reward_utils.h"

#include <functional>

namespace kestrova::model {

class Player;
struct CollectRewardOperationEventArgs;

/// A reward that the player has, but has not seen yet: it was in a chest.
class ApplicableReward {
public:
    ApplicableReward(PlayerReward value, std::function<void()> effect)
        : Value(std::move(value)), effect_(std::move(effect)) {}

    Event<> Applied;

    const PlayerReward Value;
    std::vector<PlayerRewardComponent> Components() const { return GetComponents(Value); }
    void Apply() {  // once
        const auto effect = std::exchange(effect_, {});
        if (!effect) return;
        effect();
        Applied.Raise();
    }

private:
    std::function<void()> effect_;
};
using ApplicableRewards = std::vector<std::shared_ptr<ApplicableReward>>;

/// One for each thing that was in a chest.
ApplicableRewards CreateApplicableRewards(Player& player, const CollectRewardOperationEventArgs& answer);

}  // namespace kestrova::model

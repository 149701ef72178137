#pragma once

#include "configuration/document/ad_config.h"

#include <functional>
#include <vector>

namespace kestrova::model {
class Player;
}

namespace kestrova::shop {

/// Claims the reward of a watched video from the game server. The returned function shows the player what he has
/// received: call it when the server has answered.
[[nodiscard]] std::function<void()> ClaimVideoReward(model::Player& player,
                                                     configuration::AdRewardName reward,
                                                     const std::vector<int>& arguments, int provider);

}  // namespace kestrova::shop

#pragma once

#include "configuration/document/ad_config.h"

#include <vector>

namespace kestrova::model {
class AdRewards;
class Player;
}  // namespace kestrova::model

/// Claims the reward of a watched video from the game server, and shows the player what he has received.
namespace kestrova::shop {

void ClaimVideoReward(model::AdRewards& rewards, configuration::AdRewardName reward,
                      const std::vector<int>& arguments, int provider);
void ShowVideoReward(const model::Player& player, configuration::AdRewardName reward,
                     const std::vector<int>& arguments);

}  // namespace kestrova::shop

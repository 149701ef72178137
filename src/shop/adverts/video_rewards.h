#pragma once

#include "configuration/document/ad_config.h"

#include <vector>

namespace kestrova::model {
class AdRewards;
class Player;
}  // namespace kestrova::model

/// What is asked of the server after each kind of video, and what the player is told of the answer.
namespace kestrova::shop {

void ClaimVideoReward(model::AdRewards& rewards, configuration::AdRewardName reward,
                      const std::vector<int>& arguments, int provider);
void ShowVideoReward(const model::Player& player, configuration::AdRewardName reward,
                     const std::vector<int>& arguments);

}  // namespace kestrova::shop

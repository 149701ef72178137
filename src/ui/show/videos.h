#pragma once

#include "foundation/game/ad_placement.h"

#include <functional>
#include <vector>

/// Videos that the player watches for a reward.
namespace kestrova::ui {

bool CanShowVideoAd(AdPlacement placement);
/// Shows one and fetches the reward. `arguments`: what the placement is about, a soldier's id, a kind of resource and its
/// amount. Who has no tickets, or finds no video, reads why.
void ShowRewardVideo(AdPlacement placement, std::vector<int> arguments = {},
                     std::function<void(bool isRewarded)> onFinished = {});

}  // namespace kestrova::ui

#pragma once

#include "foundation/battle/battle_info.h"
#include "foundation/game/ad_placement.h"

#include <functional>
#include <vector>

namespace kestrova {
class Random;
}

/// Videos that the player watches for a reward.
namespace kestrova::ui {

bool CanShowVideoAd(AdPlacement placement);
/// Shows one and fetches the reward. `arguments`: what the placement is about, a soldier's id, a kind of resource and its
/// amount. Who has no tickets, or finds no video, reads why.
void ShowRewardVideo(AdPlacement placement, std::vector<int> arguments = {},
                     std::function<void(bool isRewarded)> onFinished = {});

/// Whether a video follows this battle that nobody has asked for: by chance, in some countries, to beginners who have
/// bought nothing.
bool IsAdvertisementForced(BattleResult result, Random& random);
/// Shows it. Whoever sees it to the end chooses one of three rewards. Afterwards the battle's end goes on.
void ShowForcibleAdvertisement(std::function<void()> onOver);

}  // namespace kestrova::ui

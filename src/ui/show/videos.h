#pragma once

#include "foundation/battle/battle_info.h"
#include "foundation/game/ad_placement.h"

#include <functional>
#include <vector>

namespace kestrova {
class Random;
}

/// Advertising videos, which the player watches for a reward.
namespace kestrova::ui {

bool CanShowVideoAd(AdPlacement placement);
/// Shows a video and requests the reward. `arguments` depends on the placement, e.g. a soldier's id, or a type of
/// resource and its amount. If there is no video, or the player has no ticket for one, a message says so.
void ShowRewardVideo(AdPlacement placement, std::vector<int> arguments = {},
                     std::function<void(bool isRewarded)> onFinished = {});

/// True if the player must be shown a video after this battle, without having asked for it. This depends on chance. It
/// concerns only beginners in some countries, who have finished the tutorial and made few purchases.
bool IsAdvertisementForced(BattleResult result, Random& random);
/// Shows a video that the player hasn't asked for. If he watches it to the end, he chooses one of three rewards.
/// `onOver` is called in any case.
void ShowForcibleAdvertisement(std::function<void()> onOver);

}  // namespace kestrova::ui

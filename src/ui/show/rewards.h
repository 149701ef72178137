#pragma once

#include "ui/rewards/reward_view.h"

namespace kestrova::ui {

/// Shows how the parts of a reward fly to the player's resources. This is only an animation: the player must already
/// have received the reward.
void VisualizeCollect(const PlayerReward& reward, const RewardCollectVisualizationSettings& from);
/// True while parts of a reward fly to the player's resources. Ignores the VIP badge, because the effects of the
/// subscription are shown meanwhile.
bool IsRewardFlying();

/// The sprite of the product that multiplies the player's gold by `multiplier`; empty if there is none.
std::string GetMultiplierPicture(double multiplier);

}  // namespace kestrova::ui

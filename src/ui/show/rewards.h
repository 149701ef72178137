#pragma once

#include "ui/rewards/reward_view.h"

namespace kestrova::ui {

/// Carries a reward before the player's eyes to where it is kept. It is his already.
void VisualizeCollect(const PlayerReward& reward, const RewardCollectVisualizationSettings& from);
/// Whether parts of one are on their way. The badge of a VIP does not count: what it brings is shown meanwhile.
bool IsRewardFlying();

/// That of the product which multiplies the player's gold so much; empty: none does.
std::string GetMultiplierPicture(double multiplier);

}  // namespace kestrova::ui

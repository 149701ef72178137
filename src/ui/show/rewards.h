#pragma once

#include "ui/rewards/reward_view.h"

namespace kestrova::ui {

/// Carries a reward before the player's eyes to where it is kept. It is his already.
void VisualizeCollect(const PlayerReward& reward, const RewardCollectVisualizationSettings& from);

}  // namespace kestrova::ui

#pragma once

#include "missions/briefing/briefing.h"
#include "ui/rewards/reward_view.h"

namespace kestrova::missions {

/// What a victory brings and opens.
class BriefingReward : public BriefingPart {
    COMPONENT(BriefingReward, BriefingPart)
    FIELD(Handle<ui::RewardView>, Reward)
    FIELD(Handle<SceneObject>, Multiplier)
    FIELD(Handle<Label>, MultiplierValue)

    void Show(const Briefing& briefing) override;
};

}  // namespace kestrova::missions

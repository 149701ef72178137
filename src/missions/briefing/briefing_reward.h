#pragma once

#include "missions/briefing/briefing.h"
#include "ui/rewards/reward_view.h"

namespace kestrova::missions {

/// Shows the reward for a victory and what it unlocks. May extend to the button to attack, unless another part is
/// between them.
class BriefingReward : public BriefingPart {
    COMPONENT(BriefingReward, BriefingPart)
    FIELD(Handle<ui::RewardView>, Reward)
    FIELD(Handle<SceneObject>, Multiplier)
    FIELD(Handle<Label>, MultiplierValue)

    void Show(const Briefing& briefing) override;
    void LateFrame() override;

private:
    float room_ = 0;
    bool isNew_ = false;
};

}  // namespace kestrova::missions

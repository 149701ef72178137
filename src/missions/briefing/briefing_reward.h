#pragma once

#include "missions/briefing/briefing.h"
#include "ui/rewards/reward_view.h"

namespace kestrova::missions {

/// What a victory brings and opens. A long row reaches to the button, unless something else stands between them.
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

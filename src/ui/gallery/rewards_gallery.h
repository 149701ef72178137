#pragma once

#include "engine/ui/controls.h"
#include "ui/rewards/reward_view.h"

namespace kestrova::ui {

/// Shows a large and a small reward, for developers: ./play --screen GalleryRewards
class RewardsGallery : public Component {
    COMPONENT(RewardsGallery, Component)
    FIELD(Handle<RewardView>, Large)
    FIELD(Handle<RewardView>, Small)
    FIELD(Handle<Button>, AgainButton)
    FIELD(Handle<Button>, QuestionButton)

    void FirstFrame() override;
};

}  // namespace kestrova::ui

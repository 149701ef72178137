#pragma once

#include "engine/ui/controls.h"
#include "missions/vip/vip_islands.h"
#include "ui/motion/ui_control_animation.h"

namespace kestrova::missions {

/// The chest on an island. It is animated while it can be collected. A tap always shows its content.
class StageRewardView : public Component {
    COMPONENT(StageRewardView, Component)
    FIELD(Handle<Button>, Touch)
    FIELD(Handle<Sprite>, Chest)
    FIELD(Handle<SceneObject>, Glow)
    FIELD(Handle<ui::UIControlAnimation>, ChestAnimation)

    void Created() override;
    void Show(const VipIsland& island, glm::vec3 place);

private:
    VipStageKey stage_;
};

/// The sign of Ravolt, on the island whose stage unlocks this soldier class. After the player has won the stage, a tap
/// offers to replay Ravolt's cutscene.
class RavoltSign : public Component {
    COMPONENT(RavoltSign, Component)
    FIELD(Handle<Button>, Touch)
    FIELD(Handle<SceneObject>, ReplayMark)

    void Created() override;
    void Show(const VipIsland& island, glm::vec3 place);

private:
    bool isFound_ = false;
};

}  // namespace kestrova::missions

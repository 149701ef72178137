#pragma once

#include "engine/ui/controls.h"
#include "missions/vip/vip_islands.h"
#include "ui/motion/ui_control_animation.h"

namespace kestrova::missions {

/// The chest on an island. It is restless when the stage is won; a tap always shows what it holds.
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

/// Ravolt waits on an island. Once it is won, his arrival can be seen again.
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

#pragma once

#include "engine/core.h"
#include "engine/templates/templates.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova {
class ClipPlayer;
class ParticleSystem;
}  // namespace kestrova
namespace kestrova::model {
class StrongBox;
}

namespace kestrova::base {

/// The cash machine in the headquarters. It shows how full the strong box is, and a tap collects the cash.
class CashStorageView : public Component {
    COMPONENT(CashStorageView, Component)
    FIELD(int, CheckInterval, 30)  // seconds between updates of the view
    /// The stacks of cash, which are filled one after the other. Each stack's children show its possible heights.
    FIELD(Handle<SceneObject>, Stacks)
    FIELD(Handle<SceneObject>, Alarm)  // shown when the strong box is full
    FIELD(Handle<SceneObject>, HintPoint)
    OPTIONAL(Handle<ParticleSystem>, CollectEffect)
    FIELD(Template, Mark, "cash_mark")  // a button above the machine, since the squad often covers it
    FIELD(float, MarkedFrom, 0.2f)      // the button appears when this share of the strong box is filled

    void Created() override;
    void Enabled() override;
    void FirstFrame() override;
    void Frame() override;
    void Disabled() override;

private:
    void Setup();
    void UpdateSound(bool isPrinting);
    void Collect();
    void FlyToCounter(int cash) const;

    model::StrongBox* strongBox_ = nullptr;  // null if the scene was opened without the game
    Handle<SceneObject> mark_;
    double lastUpdateTime_ = 0;
    AudioKeys::EnvironmentSfx heard_{};
};

/// How full each of `count` stacks is, from 0 to 1, if the strong box is filled to `fill`. The stacks are filled one
/// after the other.
std::vector<float> StackLevels(double fill, std::size_t count);
/// Which of its `steps` heights a stack shows, counted from 1. 0 if it's empty.
std::size_t StackHeightIndex(float level, std::size_t steps);

}  // namespace kestrova::base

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

/// The cash machine of the headquarters: it prints before the player's eyes, and a tap empties it.
class CashStorageView : public Component {
    COMPONENT(CashStorageView, Component)
    FIELD(int, CheckInterval, 30)       // seconds until it looks at what has been printed
    FIELD(Handle<SceneObject>, Stacks)  // filled one after the other; the children of each are its steps
    FIELD(Handle<SceneObject>, Alarm)   // nothing more fits in
    FIELD(Handle<SceneObject>, HintPoint)
    OPTIONAL(Handle<ParticleSystem>, CollectEffect)
    FIELD(Template, Mark, "cash_mark")  // a button over the machine, which often stands behind the squad
    FIELD(float, MarkedFrom, 0.2f)      // of what fits in

    void Created() override;
    void Enabled() override;
    void FirstFrame() override;
    void Frame() override;
    void Disabled() override;

private:
    void Setup();
    void Sound(bool isPrinting);
    void Collect();
    void FlyToCounter(int cash) const;

    model::StrongBox* strongBox_ = nullptr;  // none: the scene is looked at alone
    Handle<SceneObject> mark_;
    double lastUpdateTime_ = 0;
    AudioKeys::EnvironmentSfx heard_{};
};

/// How full each of so many stacks is when the whole box is filled that far: the first one becomes full before the next
/// one begins.
std::vector<float> StackLevels(double fill, std::size_t count);
/// Which of its steps a stack shows, counted from 1; 0: none.
std::size_t StepOf(float level, std::size_t steps);

}  // namespace kestrova::base

#pragma once

#include "engine/animation/machine.h"
#include "engine/templates/fields.h"

namespace kestrova {

/// Animates its object and the object's children with a state machine. Code sets parameters, which select the motion.
class Animator : public Component {
    COMPONENT(Animator, Component)
    FIELD(std::string, File)  // assets/animation/<File>.json
    FIELD(float, Speed, 1)

    std::shared_ptr<const Machine> Controller;  // the state machine of File

    // A trigger stays set until a state uses it or it is reset. Unknown parameters are ignored.
    void SetTrigger(NameHash name);
    void ResetTrigger(NameHash name);
    void SetBool(NameHash name, bool value) { SetFloat(name, value ? 1.f : 0.f); }
    void SetInteger(NameHash name, int value) { SetFloat(name, static_cast<float>(value)); }
    void SetFloat(NameHash name, float value);
    bool GetBool(NameHash name) const { return GetFloat(name) != 0; }
    float GetFloat(NameHash name) const;
    bool HasParameter(NameHash name) const;

    int LayerIndex(std::string_view name) const;  // -1 if there is no such layer
    void SetLayerWeight(int layer, float weight);

    // During a fade, CurrentState is the state that fades out, and NextState the state that fades in.
    NameHash CurrentState(int layer) const;
    NameHash NextState(int layer) const;  // {} if the layer isn't fading
    bool IsInTransition(int layer) const;

    /// Advances the animation, as each frame does. Call it to pose a new soldier before he is first drawn.
    void Advance(float seconds);

    void Created() override { Prepare(); }
    void Enabled() override;
    void Disabled() override;

private:
    struct Playing {  // the state of a layer
        int State = 0, Previous = 0;
        float Time = 0;  // position in the clip in seconds
        float Played = 0;
        float Fade = 0, FadeLeft = 0;
        float Weight = 1;
        /// How much of the layer's pose is visible, now and when the fade began: 0 in a state without clips, otherwise
        /// 1, and in between during a fade.
        float Share = 0, ShareBefore = 0;
        std::vector<float> Shown, Before;  // the layer's pose, now and when the fade began
    };

    void Prepare();
    /// What the layer plays or, if it mirrors another layer, what that layer plays. Null if there is no such layer.
    const Playing* PlayingOrMirrored(int layer) const;
    void Step(float seconds);
    int ChooseState(const Machine::Layer& layer, const Playing& playing);
    int ChooseTriggered(const Machine::Layer& layer, const Playing& playing);
    bool MayEnter(const Machine::State& state, const Playing& playing) const;
    void Enter(const Machine::Layer& layer, Playing& playing, int next);
    void AdvanceState(const Machine::State& state, Playing& playing, float seconds);
    void ApplyCurves(const Clip& clip, float time);
    void ForgetUsedTriggers();
    void Show(const Machine::Layer& layer, Playing& playing);
    void ApplyPose();

    bool isPrepared_ = false;
    std::vector<float> values_;    // the parameters' values
    std::vector<int> called_;      // the triggers that are set, the latest last
    std::vector<int> used_;        // the triggers that a layer has used in this step
    std::vector<char> wasDriven_;  // for each parameter: whether a clip's curve has set it in this frame
    std::vector<Playing> layers_;
    std::vector<float> rest_, pose_, mixed_;
    BoundRig bound_;
};

}  // namespace kestrova

#pragma once

#include "engine/animation/machine.h"
#include "engine/templates/fields.h"

namespace kestrova {

/// Runs a state machine on the objects below its own. Code sets parameters; the machine picks the motion.
class Animator : public Component {
    COMPONENT(Animator, Component)
    FIELD(std::string, File)  // assets/animation/<File>.json
    FIELD(float, Speed, 1)

    std::shared_ptr<const Machine> Controller;  // of that file

    // A trigger stays set until a state uses it or it is reset. Unknown parameters are ignored.
    void SetTrigger(NameHash name);
    void ResetTrigger(NameHash name);
    void SetBool(NameHash name, bool value) { SetFloat(name, value ? 1.f : 0.f); }
    void SetInteger(NameHash name, int value) { SetFloat(name, static_cast<float>(value)); }
    void SetFloat(NameHash name, float value);
    bool GetBool(NameHash name) const { return GetFloat(name) != 0; }
    float GetFloat(NameHash name) const;
    bool HasParameter(NameHash name) const;

    int LayerIndex(std::string_view name) const;  // -1: none
    void SetLayerWeight(int layer, float weight);

    // While a layer fades, the current state is the one it leaves and the next the one it enters.
    NameHash CurrentState(int layer) const;
    NameHash NextState(int layer) const;  // {} outside transitions
    bool IsInTransition(int layer) const;

    /// Moves on at once, so that a new soldier already stands at ease. The frame does the same.
    void Advance(float seconds);

    void Created() override { Prepare(); }
    void Enabled() override;
    void Disabled() override;

private:
    struct Playing {  // what a layer does
        int State = 0, Previous = 0;
        float Time = 0;  // in its clip
        float Played = 0;
        float Fade = 0, FadeLeft = 0;
        float Weight = 1;
        float Share = 0, ShareBefore = 0;  // how much of the layer shows, now and when the fade began
        std::vector<float> Shown, Before;  // the poses to it
    };

    void Prepare();
    const Playing* Source(int layer) const;  // the layer, or the one that it mirrors; none: no such layer
    void Step(float seconds);
    int Choose(const Machine::Layer& layer, const Playing& playing);
    int ChooseCalled(const Machine::Layer& layer, const Playing& playing);
    bool MayEnter(const Machine::State& state, const Playing& playing) const;
    void Enter(const Machine::Layer& layer, Playing& playing, int next);
    void Play(const Machine::State& state, Playing& playing, float seconds);
    void Drive(const Clip& clip, float time);
    void ForgetUsedTriggers();
    void Show(const Machine::Layer& layer, Playing& playing);
    void Pose();

    bool isPrepared_ = false;
    std::vector<float> values_;    // of the parameters
    std::vector<int> called_;      // the triggers that are set, the latest last
    std::vector<int> used_;        // those that a layer took in this step
    std::vector<char> wasDriven_;  // by parameter, in this frame
    std::vector<Playing> layers_;
    std::vector<float> rest_, pose_, mixed_;
    BoundRig bound_;
};

}  // namespace kestrova

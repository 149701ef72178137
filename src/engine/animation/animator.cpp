#include "engine/animation/animator.h"

#include "engine/animation/animation.h"
#include "engine/animation/animation_file.h"
#include "engine/templates/register_component.h"

namespace kestrova {

REGISTER_COMPONENT(Animator)

// Seconds. Longer frames are split into steps, so that a low frame rate skips no state and no peak of a curve.
constexpr float LongestStep = 1 / 30.f;

// Called on first use, because parameters may be set before the object is active for the first time.
void Animator::Prepare() {
    if (std::exchange(isPrepared_, true)) return;
    if (!Controller) Controller = FindStateMachine(File);
    for (const Machine::Parameter& each : Controller->Parameters) values_.push_back(each.First);
    wasDriven_.resize(values_.size());
    bound_.Bind(Controller->Rig, Object());
    rest_ = Controller->Rig.Rest;
    bound_.ReadPose(Controller->Rig,
                    rest_.data());  // parts that a clip doesn't move keep the template's pose
    pose_ = mixed_ = rest_;
    layers_.resize(Controller->Layers.size());
    for (std::size_t i = 0; i < layers_.size(); ++i) {
        layers_[i].Weight = Controller->Layers[i].Weight;
        layers_[i].Shown = rest_;
    }
}

void Animator::Enabled() { Animation::animators_.push_back(this); }
void Animator::Disabled() { std::erase(Animation::animators_, this); }

void Animator::SetTrigger(NameHash name) {
    ResetTrigger(name);
    if (const int index = Controller->Find(name); index >= 0) {
        values_[index] = 1;
        called_.push_back(index);
    }
}

void Animator::ResetTrigger(NameHash name) {
    SetFloat(name, 0);
    std::erase(called_, Controller->Find(name));
}

void Animator::SetFloat(NameHash name, float value) {
    Prepare();
    if (const int index = Controller->Find(name); index >= 0) values_[index] = value;
}

float Animator::GetFloat(NameHash name) const {
    const int index = Controller ? Controller->Find(name) : -1;
    return index < 0 ? 0 : values_[index];
}

bool Animator::HasParameter(NameHash name) const { return Controller && Controller->Find(name) >= 0; }

int Animator::LayerIndex(std::string_view name) const {
    if (!Controller) return -1;
    const auto found = std::ranges::find(Controller->Layers, name, &Machine::Layer::Name);
    if (found != Controller->Layers.end()) return static_cast<int>(found - Controller->Layers.begin());
    EngineLog::Write(LogKind::Warning,
                     fmt::format("Animator {} does not have a layer with name {}.", Object().Name, name));
    return -1;
}

const Animator::Playing* Animator::PlayingOrMirrored(int layer) const {
    if (layer < 0 || layer >= static_cast<int>(layers_.size())) return nullptr;
    const int mirrored = Controller->Layers[layer].Mirrors;
    return &layers_[mirrored < 0 ? layer : mirrored];
}

void Animator::SetLayerWeight(int layer, float weight) {
    Prepare();
    if (PlayingOrMirrored(layer)) layers_[layer].Weight = weight;
}

NameHash Animator::CurrentState(int layer) const {
    const Playing* playing = PlayingOrMirrored(layer);
    if (!playing) return {};
    const auto& states = Controller->Layers[playing - layers_.data()].States;
    return states[playing->FadeLeft > 0 ? playing->Previous : playing->State].Path;
}

NameHash Animator::NextState(int layer) const {
    if (!IsInTransition(layer)) return {};
    const Playing* playing = PlayingOrMirrored(layer);
    const auto& states = Controller->Layers[playing - layers_.data()].States;
    return states[playing->State].Path;
}

bool Animator::IsInTransition(int layer) const {
    const Playing* playing = PlayingOrMirrored(layer);
    return playing && playing->FadeLeft > 0;
}

void Animator::Advance(float seconds) {
    Prepare();
    if (layers_.empty()) return;
    seconds *= Speed;
    for (const int index : Controller->Driven) {
        const std::size_t driven = index;
        values_[driven] = Controller->Parameters[driven].First;
        wasDriven_[driven] = false;
    }
    do {
        const float step = std::min(seconds, LongestStep);
        Step(step);
        seconds -= step;
    } while (seconds > 0);
    ApplyPose();
}

void Animator::Step(float seconds) {
    for (std::size_t i = 0; i < layers_.size(); ++i) {
        const Machine::Layer& layer = Controller->Layers[i];
        if (layer.Mirrors >= 0) continue;
        Playing& playing = layers_[i];
        if (const int next = ChooseState(layer, playing); next >= 0) Enter(layer, playing, next);
        AdvanceState(layer.States[playing.State], playing, seconds);
    }
    ForgetUsedTriggers();  // after the loop, because all layers must see them
}

bool Animator::MayEnter(const Machine::State& state, const Playing& playing) const {
    if (!state.From.empty() && std::ranges::find(state.From, playing.State) == state.From.end()) return false;
    return std::ranges::all_of(state.When,
                               [&](const Machine::Condition& each) { return each.IsMet(values_); });
}

/// The state to enter now, or -1 to stay. A state whose trigger is set comes first, then a state whose conditions are
/// met, then the state Then if the present state is over.
int Animator::ChooseState(const Machine::Layer& layer, const Playing& playing) {
    if (const int called = ChooseTriggered(layer, playing); called >= 0) {
        // If its trigger is set again, a state without Then continues, but one with Then starts again.
        const bool goesOn = called == playing.State && layer.States[called].Then < 0;
        return goesOn ? -1 : called;
    }
    for (std::size_t i = 0; i < layer.States.size(); ++i) {
        const Machine::State& state = layer.States[i];
        if (state.On.empty() && !state.When.empty() && static_cast<int>(i) != playing.State &&
            MayEnter(state, playing))
            return static_cast<int>(i);
    }
    const Machine::State& current = layer.States[playing.State];
    const bool isOver =
        current.Lasts > 0 ? playing.Played >= current.Lasts : playing.Time >= current.Length();
    return isOver ? current.Then : -1;
}

/// The state whose trigger was set last, or -1. Marks all triggers that this layer reacts to as used.
int Animator::ChooseTriggered(const Machine::Layer& layer, const Playing& playing) {
    int chosen = -1;
    for (const int trigger : called_) {
        const auto takes = [&](const Machine::State& state) {
            return std::ranges::find(state.On, trigger) != state.On.end() && MayEnter(state, playing);
        };
        const auto found = std::ranges::find_if(layer.States, takes);
        if (found == layer.States.end()) continue;
        chosen = static_cast<int>(found - layer.States.begin());
        used_.push_back(trigger);
    }
    return chosen;
}

void Animator::ForgetUsedTriggers() {
    for (const int trigger : used_) {
        values_[trigger] = 0;
        std::erase(called_, trigger);
    }
    used_.clear();
}

void Animator::Enter(const Machine::Layer& layer, Playing& playing, int next) {
    const Machine::State& state = layer.States[next];
    playing.Previous = std::exchange(playing.State, next);
    playing.Time = playing.Played = 0;
    playing.Fade = playing.FadeLeft = state.Fade;
    playing.Before = playing.Shown;
    playing.ShareBefore = playing.Share;
    if (!state.Enter.empty()) Animation::Post(Object(), state.Enter);
}

void Animator::AdvanceState(const Machine::State& state, Playing& playing, float seconds) {
    playing.FadeLeft = std::max(0.f, playing.FadeLeft - seconds);
    playing.Played += seconds;
    if (state.Clips.empty()) return;
    const Clip& clip = *state.Clips[0].Shown;
    float pace = state.Speed;
    if (state.SpeedBy >= 0) pace *= values_[state.SpeedBy];
    // Adapts the speed, so that mixed clips have the same length.
    if (state.BlendBy >= 0) pace *= clip.Length / state.MixFor(values_).Length();
    playing.Time = clip.Advance(playing.Time, seconds * pace, Object());
    ApplyCurves(clip, playing.Time);
}

void Animator::ApplyCurves(const Clip& clip, float time) {
    for (const Clip::Curve& curve : clip.Curves) {
        const std::size_t driven = curve.Parameter;
        float value = 0;
        curve.Keys.Sample(time, &value);
        if (!std::exchange(wasDriven_[driven], true) || value > values_[driven]) values_[driven] = value;
    }
}

/// Updates the layer's pose. During a fade, this is a mix of the new state's pose and the pose when the fade began.
void Animator::Show(const Machine::Layer& layer, Playing& playing) {
    const Machine::State& state = layer.States[playing.State];
    const float arrived = playing.Fade > 0 ? 1 - playing.FadeLeft / playing.Fade : 1;
    const float share = state.Clips.empty() ? 0 : 1;
    playing.Share = playing.ShareBefore + (share - playing.ShareBefore) * arrived;
    if (share == 0) return;  // a state without clips: the last pose fades out

    const auto mix = state.MixFor(values_);
    const float phase = state.Length() > 0 ? playing.Time / state.Length() : 0;
    playing.Shown = rest_;
    mix.Low->Sample(phase * mix.Low->Length, playing.Shown.data());
    if (mix.Share > 0) {
        mixed_ = rest_;
        mix.High->Sample(phase * mix.High->Length, mixed_.data());
        Blend(Controller->AllRuns, playing.Shown.data(), mixed_.data(), mix.Share, playing.Shown.data());
    }
    if (arrived < 1 && playing.ShareBefore > 0)
        Blend(Controller->AllRuns, playing.Before.data(), playing.Shown.data(), arrived,
              playing.Shown.data());
}

void Animator::ApplyPose() {
    for (std::size_t i = 0; i < layers_.size(); ++i)
        if (Controller->Layers[i].Mirrors < 0) Show(Controller->Layers[i], layers_[i]);
    for (std::size_t i = 0; i < layers_.size(); ++i) {
        const Playing& source = *PlayingOrMirrored(static_cast<int>(i));
        const float share = i == 0 ? 1 : source.Share * layers_[i].Weight;
        if (share > 0)
            Blend(Controller->Layers[i].Runs, pose_.data(), source.Shown.data(), share, pose_.data());
    }
    bound_.Apply(Controller->Rig, pose_.data());
}

}  // namespace kestrova

#include "engine/animation/clip_player.h"

#include "engine/animation/animation.h"
#include "engine/animation/animation_file.h"
#include "engine/templates/register_component.h"

namespace kestrova {

REGISTER_COMPONENT(ClipPlayer)

// Called on first use, because a clip may be requested before the object is active for the first time.
void ClipPlayer::Prepare() {
    if (std::exchange(isPrepared_, true)) return;
    if (!Clips) Clips = FindStateMachine(File);
    for (const auto& [name, clip] : Clips->Clips) states_[&clip].Length = clip.Length;
    pose_ = Clips->Rig.Rest;
    bound_.Bind(Clips->Rig, Object());
}

void ClipPlayer::Enabled() {
    Animation::players_.push_back(this);
    if (PlaysAtOnce) Play();
}

void ClipPlayer::Disabled() { std::erase(Animation::players_, this); }

const Clip* ClipPlayer::Find(std::string_view clip) {
    Prepare();
    const auto found = Clips->Clips.find(clip.empty() ? std::string_view(DefaultClip) : clip);
    return found == Clips->Clips.end() ? nullptr : &found->second;
}

const Clip* ClipPlayer::FindOrWarn(std::string_view clip) {
    const Clip* found = Find(clip);
    if (!found && !Clips->Clips.empty())  // a damaged file was logged already
        EngineLog::Write(LogKind::Warning,
                         fmt::format("No clip \"{}\" in {} for {}", clip.empty() ? DefaultClip : clip, File,
                                     Object().Path()));
    return found;
}

ClipPlayer::ClipState& ClipPlayer::State(std::string_view clip) {
    const Clip* found = Find(clip);
    if (!found && !Clips->Clips.empty())
        throw ArgumentError(fmt::format("{} has no clip \"{}\".", File, clip), "clip");
    return states_[found];  // a damaged file has no clips: returns a state that has no effect
}

void ClipPlayer::CrossFade(std::string_view name, float seconds) {
    const Clip* clip = FindOrWarn(name);
    if (!clip || clip == playing_) return;
    playing_ = clip;
    states_[clip].Time = 0;
    fade_ = fadeLeft_ = seconds;
    before_ = pose_;
    bound_.ReadPose(Clips->Rig, before_.data());
}

void ClipPlayer::Stop() {
    if (playing_) states_[playing_].Time = 0;
    playing_ = nullptr;
}

void ClipPlayer::Rewind() {
    for (auto& [clip, state] : states_) state.Time = 0;
}

void ClipPlayer::Sample(std::string_view name, float normalizedTime) {
    const Clip* clip = FindOrWarn(name);
    if (!clip) return;
    Stop();
    fadeLeft_ = 0;
    Show(*clip, normalizedTime * clip->Length);
    Animation::MakeCalls();
}

void ClipPlayer::Show(const Clip& clip, float time) {
    clip.Sample(time, pose_.data());
    if (fadeLeft_ > 0)
        Blend(Clips->AllRuns, before_.data(), pose_.data(), 1 - fadeLeft_ / fade_, pose_.data());
    for (const std::size_t channel : clip.MovedChannels) bound_.Apply(Clips->Rig, pose_.data(), channel);
}

void ClipPlayer::Advance(float seconds) {
    if (!playing_) return;
    const Clip& clip = *playing_;
    ClipState& state = states_[&clip];
    const float step = seconds * state.Speed;
    state.Time = clip.Advance(state.Time, step, Object());
    fadeLeft_ = std::max(0.f, fadeLeft_ - seconds);
    Show(clip, state.Time);
    const bool isOver = step > 0 ? state.Time >= clip.Length : step < 0 && state.Time <= 0;
    if (isOver && !clip.Loops) playing_ = nullptr;
}

}  // namespace kestrova

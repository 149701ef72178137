#include "tutorial/story/camera_pivots.h"

#include "engine/animation/animation.h"
#include "engine/render/camera.h"
#include "engine/templates/register_component.h"

namespace kestrova::tutorial {

REGISTER_COMPONENT(CameraPivotEventListener)
REGISTER_COMPONENT(CameraPivotsManger)

// Seconds: shorter than any frame, longer than rounding errors in sums of times
constexpr float moment = 0.001f;

void CameraPivotEventListener::Created() {
    clip_ = Object().Get<ClipPlayer>();
    Listen(Object().Called("OnAnimationStart"), &CameraPivotEventListener::Begin);
    Listen(Object().Called("OnAnimationEnd"), [this] {
        if (LoopTime <= 0) End();
    });
    Listen(Object().Called("OnCameraFadeIn"), [this](const CallArgument& time) { FadeIn.Raise(time); });
    Listen(Object().Called("OnCameraFadeOut"), [this](const CallArgument& time) { FadeOut.Raise(time); });
}

void CameraPivotEventListener::Play(float late) {
    clip_->Play();
    clip_->Advance(std::max(late, moment));
    Animation::MakeCalls();  // raises AnimationStart now, so that the camera switches in this frame
}

void CameraPivotEventListener::Begin() {
    if (std::exchange(isPlaying_, true)) return;
    began_ = GameClock().Now - clip_->State({}).Time;
    if (LoopTime > 0)
        CallAfter(LoopTime - Time(), [this] {
            End();
            Stop();
        });
    AnimationStart.Raise();
}

void CameraPivotEventListener::End() {
    if (std::exchange(isPlaying_, false)) AnimationEnd.Raise();
}

float CameraPivotEventListener::Time() const { return float(GameClock().Now - began_); }

void CameraPivotsManger::Enabled() {
    for (std::size_t i = 0; i < Pivots.size(); ++i) {
        CameraPivotEventListener& pivot = *Pivots[i];
        ListenWhileEnabled(pivot.AnimationStart, [this, i] { AttachCameraToPivot(i); });
        ListenWhileEnabled(pivot.AnimationEnd, [this, i] { PlayNext(i); });
        ListenWhileEnabled(pivot.FadeIn, [this](float time) { InitiateFadeIn.Raise(time); });
        ListenWhileEnabled(pivot.FadeOut, [this](float time) { InitiateFadeOut.Raise(time); });
    }
}

void CameraPivotsManger::FirstFrame() {
    for (const auto& pivot : Pivots) pivot->Stop();
    Pivots.at(0)->Play(0);
}

void CameraPivotsManger::AttachCameraToPivot(std::size_t index) {
    current_ = index;
    MainCamera->Object().SetParent(Pivots[index]->Object().Child(0), Keep::Nothing);
    SwitchPivot.Raise(int(index));
}

void CameraPivotsManger::PlayNext(std::size_t ended) {
    const float length = Pivots[ended]->Length(), late = Pivots[ended]->Time() - length;
    over_ += length;
    current_ = ended + 1;
    if (current_ < Pivots.size()) Pivots[current_]->Play(late);
    else CutsceneFinished.Raise();
}

float CameraPivotsManger::Time() const {
    if (current_ >= Pivots.size()) return over_;
    const CameraPivotEventListener& shot = *Pivots[current_];
    return over_ + std::min(shot.Time(), shot.Length() - 2 * moment) + moment;
}

}  // namespace kestrova::tutorial

#pragma once

#include "engine/animation/clip_player.h"
#include "engine/core.h"

namespace kestrova {
class Camera;
}

namespace kestrova::tutorial {

/// One shot of a cutscene. Its animation clip moves the camera's parent object. Calls in the clip mark the shot's start
/// and end, and fade the picture to and from black.
class CameraPivotEventListener : public Component {
    COMPONENT(CameraPivotEventListener, Component)
    FIELD(float, LoopTime)  // if above 0, the shot ends after this many seconds, regardless of its clip

    Event<> AnimationStart, AnimationEnd;
    /// FadeIn: to black, FadeOut: from black; the argument is the duration in seconds
    Event<float> FadeIn, FadeOut;

    void Created() override;
    /// `late`: seconds by which the previous shot ended too late. This shot skips its first `late` seconds.
    void Play(float late);
    void Stop() { clip_->Stop(); }
    float Time() const;  // seconds since the shot began
    float Length() const { return LoopTime > 0 ? LoopTime : clip_->State({}).Length; }

private:
    void Begin();
    void End();

    Handle<ClipPlayer> clip_;
    double began_ = 0;
    bool isPlaying_ = false;
};

/// Plays the shots of one part of a cutscene in turn. The first one begins when the part's object is activated.
class CameraPivotsManger : public Component {
    COMPONENT(CameraPivotsManger, Component)
    FIELD(std::vector<Handle<CameraPivotEventListener>>, Pivots)
    FIELD(Handle<Camera>, MainCamera)

    Event<int> SwitchPivot;
    Event<> CutsceneFinished;
    Event<float> InitiateFadeIn, InitiateFadeOut;  // as FadeIn and FadeOut of the current shot

    void Enabled() override;
    void FirstFrame() override;
    /// Seconds since the part began. Stays below the end of the current shot until the next one begins, so that a cue
    /// at the cut never comes before the cut.
    float Time() const;

private:
    void AttachCameraToPivot(std::size_t index);
    void PlayNext(std::size_t ended);

    std::size_t current_ = 0;
    float over_ = 0;
};

}  // namespace kestrova::tutorial

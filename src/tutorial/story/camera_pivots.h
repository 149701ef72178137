#pragma once

#include "engine/animation/clip_player.h"
#include "engine/core.h"

namespace kestrova {
class Camera;
}

namespace kestrova::tutorial {

/// One shot: its clip moves a seat for the camera, and says when the shot begins and ends, and when the picture darkens.
class CameraPivotEventListener : public Component {
    COMPONENT(CameraPivotEventListener, Component)
    FIELD(float, LoopTime)  // above 0: the shot ends after so many seconds, whatever its clip says

    Event<> AnimationStart, AnimationEnd;
    Event<float> FadeIn, FadeOut;  // in so many seconds: into the dark, out of it

    void Created() override;
    /// `late`: by how much the shot before ended after its time. This one makes up for it.
    void Play(float late);
    void Stop() { clip_->Stop(); }
    float Time() const;  // since the shot began
    float Length() const { return LoopTime > 0 ? LoopTime : clip_->State({}).Length; }

private:
    void Begin();
    void End();

    Handle<ClipPlayer> clip_;
    double began_ = 0;
    bool isPlaying_ = false;
};

/// The shots of a part of a cutscene, one after the other. The first one begins when the part is switched on.
class CameraPivotsManger : public Component {
    COMPONENT(CameraPivotsManger, Component)
    FIELD(std::vector<Handle<CameraPivotEventListener>>, Pivots)
    FIELD(Handle<Camera>, MainCamera)

    Event<int> SwitchPivot;
    Event<> CutsceneFinished;
    Event<float> InitiateFadeIn, InitiateFadeOut;  // into the dark, out of it

    void Enabled() override;
    void FirstFrame() override;
    /// The shots that are over, and what has passed of the one that runs. Until the very cut it is less than the time of
    /// the cut.
    float Time() const;

private:
    void AttachCameraToPivot(std::size_t index);
    void PlayNext(std::size_t ended);

    std::size_t current_ = 0;
    float over_ = 0;
};

}  // namespace kestrova::tutorial

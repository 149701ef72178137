#pragma once

#include "engine/animation/machine.h"
#include "engine/templates/fields.h"

namespace kestrova {

/// Plays clips by name, without a state machine: for chests, camera rigs, doors and cards. It changes only what its
/// clip moves.
class ClipPlayer : public Component {
public:
    COMPONENT(ClipPlayer, Component)
    FIELD(std::string, File)  // assets/animation/<File>.json
    FIELD(std::string, DefaultClip)
    FIELD(bool, PlaysAtOnce)  // plays DefaultClip each time the component is enabled

    struct ClipState {
        float Speed = 1;
        float Time = 0;
        float Length = 0;

        void SetNormalizedSpeed(float lengthsPerSecond) { Speed = lengthsPerSecond * Length; }
    };

    std::shared_ptr<const Machine> Clips;  // the clips of File

    // An empty name means DefaultClip. An unknown clip is logged and changes nothing. A clip that already plays
    // continues.
    void Play(std::string_view clip = {}) { CrossFade(clip, 0); }
    void CrossFade(std::string_view clip, float seconds = 0.3f);
    void Stop();    // the objects keep their pose; the next Play starts at the beginning
    void Rewind();  // sets the time of all clips to 0
    bool IsPlaying() const { return playing_ != nullptr; }
    bool IsPlaying(std::string_view clip) const { return playing_ && playing_->Name == clip; }

    /// Stops playing and shows the clip's pose at `normalizedTime`: 0 is the clip's beginning, 1 its end.
    void Sample(std::string_view clip, float normalizedTime);
    /// The clip's speed and time. To show a fixed moment of a playing clip, set Speed to 0 and Time. Throws
    /// ArgumentError for an unknown clip.
    ClipState& State(std::string_view clip);

    void Created() override { Prepare(); }
    void Enabled() override;
    void Disabled() override;
    void Advance(float seconds);  // called once a frame

private:
    void Prepare();
    const Clip* Find(std::string_view clip);
    const Clip* FindOrWarn(std::string_view clip);
    void Show(const Clip& clip, float time);

    bool isPrepared_ = false;
    std::map<const Clip*, ClipState> states_;
    const Clip* playing_ = nullptr;
    float fade_ = 0, fadeLeft_ = 0;
    std::vector<float> before_, pose_;  // the pose when the fade began, and the present pose
    BoundRig bound_;
};

}  // namespace kestrova

#pragma once

#include "engine/animation/machine.h"
#include "engine/templates/fields.h"

namespace kestrova {

/// Plays named clips directly: chests, camera rigs, doors, cards. It writes only what its clip moves.
class ClipPlayer : public Component {
public:
    COMPONENT(ClipPlayer, Component)
    FIELD(std::string, File)  // assets/animation/<File>.json
    FIELD(std::string, DefaultClip)
    FIELD(bool, PlaysAtOnce)  // the default clip, each time the player is activated

    struct ClipState {
        float Speed = 1;
        float Time = 0;
        float Length = 0;

        void SetNormalizedTime(float share) { Time = share * Length; }
        void SetNormalizedSpeed(float lengthsPerSecond) { Speed = lengthsPerSecond * Length; }
    };

    std::shared_ptr<const Machine> Clips;  // of that file

    // Without a name: the default clip. An unknown one is logged and changes nothing; one that plays goes on.
    void Play(std::string_view clip = {}) { CrossFade(clip, 0); }
    void CrossFade(std::string_view clip, float seconds = 0.3f);
    void Stop();    // things stay where they are; the next Play starts at the beginning
    void Rewind();  // all clips
    bool IsPlaying() const { return playing_ != nullptr; }
    bool IsPlaying(std::string_view clip) const { return playing_ && playing_->Name == clip; }

    /// Shows that moment at once, and plays nothing.
    void Sample(std::string_view clip, float normalizedTime);
    /// With Speed 0 a playing clip shows the time that is set here. Unknown clips: ArgumentError.
    ClipState& State(std::string_view clip);

    void Created() override { Prepare(); }
    void Enabled() override;
    void Disabled() override;
    void Advance(float seconds);  // the frame does it

private:
    void Prepare();
    const Clip* Find(std::string_view clip);
    const Clip* FindOrWarn(std::string_view clip);
    void Show(const Clip& clip, float time);

    bool isPrepared_ = false;
    std::map<const Clip*, ClipState> states_;
    const Clip* playing_ = nullptr;
    float fade_ = 0, fadeLeft_ = 0;
    std::vector<float> before_, pose_;  // when the fade began, and now
    BoundRig bound_;
};

}  // namespace kestrova

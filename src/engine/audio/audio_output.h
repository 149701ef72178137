#pragma once

#include "engine/audio/sound.h"
#include "engine/transform.h"

#include <future>
#include <memory>
#include <optional>
#include <string>

namespace kestrova {

/// The loudspeakers. They play up to `Voices` sounds at a time; the caller chooses the number of each voice.
class AudioOutput {
public:
    static constexpr int Voices = 32;
    struct Voice {
        float Gain = 1;
        float Pitch = 1;
        float Near = 10;                   // units; full volume up to this distance
        std::optional<glm::vec3> Place{};  // empty: equally loud everywhere
        bool Loops = false;
        int Times = 0;   // how often a loop plays; 0: until Stop
        float From = 0;  // the second of the sound at which the voice starts
    };

    virtual ~AudioOutput() = default;
    /// Call it before the sound is first played.
    virtual void Load(const std::string& name, const Sound& sound) = 0;
    virtual void Start(int voice, const std::string& sound, const Voice& how) = 0;
    virtual void Change(int voice, const Voice& how) = 0;  // changes only Gain and Place
    virtual void Stop(int voice) = 0;
    virtual void SetListener(const Transform& from) = 0;
    virtual void Pause(bool isPaused) = 0;  // all voices
    /// Whether the device is gone, for example because the sound server has restarted. All is silent then.
    virtual bool IsLost() const { return false; }
};

/// Opens the loudspeakers in a new thread, because some sound servers take long to answer. The result is null if no
/// device works. Call this before other threads start: it sets an environment variable, which is not safe while other
/// threads read the environment.
std::future<std::unique_ptr<AudioOutput>> OpenLoudspeakers();
/// Opens the loudspeakers again after they were lost, as soon as a device works.
std::future<std::unique_ptr<AudioOutput>> ReopenLoudspeakers();

}  // namespace kestrova

#pragma once

#include "engine/audio/sound.h"
#include "engine/transform.h"

#include <future>
#include <memory>
#include <optional>
#include <string>

namespace kestrova {

/// The machine's loudspeakers. Whoever plays numbers the voices.
class AudioOutput {
public:
    static constexpr int Voices = 32;
    struct Voice {
        float Gain = 1;
        float Pitch = 1;
        float Near = 10;                   // full volume up to this distance
        std::optional<glm::vec3> Place{};  // none: heard everywhere alike
        bool Loops = false;
    };

    virtual ~AudioOutput() = default;
    virtual void Load(const std::string& name, const Sound& sound) = 0;  // before it is first played
    virtual void Start(int voice, const std::string& sound, const Voice& how) = 0;
    virtual void Change(int voice, const Voice& how) = 0;  // gain and place
    virtual void Stop(int voice) = 0;
    virtual void Listen(const Transform& from) = 0;
    virtual void Pause(bool isPaused) = 0;  // all of it
};

/// Some sound servers keep whoever asks waiting, so a thread of its own does. Without a working device it finds none. To be
/// called before other threads begin, which may read the environment.
std::future<std::unique_ptr<AudioOutput>> OpenLoudspeakers();

}  // namespace kestrova

#pragma once

#include "engine/audio/audio.h"
#include "tests/engine/core_fixture.h"

#include <future>

namespace kestrova {

/// An audio output that records its calls.
class RecordingAudioOutput : public AudioOutput {
public:
    explicit RecordingAudioOutput(Lines& heard) : heard_(heard) {}
    void Load(const std::string& name, const Sound&) override { heard_.push_back("load " + name); }
    void Start(int, const std::string& sound, const Voice& how) override {
        heard_.push_back("start " + sound);
        Gain = how.Gain;
        From = how.From;
        Times = how.Times;
    }
    void Change(int, const Voice& how) override { Gain = how.Gain; }
    void Stop(int) override { heard_.push_back("stop"); }
    void SetListener(const Transform&) override {}
    void Pause(bool isPaused) override { heard_.push_back(isPaused ? "pause" : "go on"); }
    float Gain = 0;  // volume of the voice that was started or changed last
    float From = 0;  // the second of its sound at which the last voice started
    int Times = 0;   // how often it plays

private:
    Lines& heard_;
};

inline std::future<std::unique_ptr<AudioOutput>> OpenedOutput(std::unique_ptr<AudioOutput> output) {
    std::promise<std::unique_ptr<AudioOutput>> opened;
    opened.set_value(std::move(output));
    return opened.get_future();
}

}  // namespace kestrova

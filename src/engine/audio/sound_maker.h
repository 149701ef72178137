#pragma once

#include "engine/audio/audio_library.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace kestrova {

/// Makes sounds on a thread of its own, in the order in which they were ordered; wanted ones come first.
class SoundMaker {
public:
    /// What takes long asks in between whether anybody still waits for it.
    using Task = std::function<Sound(const std::stop_token& stop)>;

    SoundMaker() : worker_([this](const std::stop_token& stop) { Work(stop); }) {}

    void Order(const std::string& name, Task make);
    /// Hands over a finished sound, once. Asking for an unfinished one makes it the next.
    std::optional<Sound> Take(const std::string& name);

private:
    struct Job {
        std::string Name;
        Task Make;
    };
    void Work(const std::stop_token& stop);

    std::mutex lock_;
    std::condition_variable_any ordered_;
    std::deque<Job> jobs_;
    std::map<std::string, Sound> made_;
    std::jthread worker_;  // last: ends before the rest goes
};

}  // namespace kestrova

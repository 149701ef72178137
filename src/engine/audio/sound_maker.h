#pragma once

#include "engine/audio/audio_library.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace kestrova {

/// Synthesises sounds in a thread of its own. They wait in a queue, in the order in which they were ordered.
class SoundMaker {
public:
    /// Synthesises one sound. A long task must check `stop` now and then, so that the game can quit.
    using Task = std::function<Sound(const std::stop_token& stop)>;

    SoundMaker() : worker_([this](const std::stop_token& stop) { Work(stop); }) {}

    void EnqueueTask(const std::string& name, Task make);
    /// Returns a finished sound and forgets it. Moves an unfinished one to the front of the queue and returns nothing.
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
    std::jthread worker_;  // last member, so that the thread ends before the others are destroyed
};

}  // namespace kestrova

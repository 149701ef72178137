#include "engine/audio/sound_maker.h"

namespace kestrova {

void SoundMaker::EnqueueTask(const std::string& name, Task make) {
    {
        const std::lock_guard guard(lock_);
        jobs_.push_back({name, std::move(make)});
    }
    ordered_.notify_one();
}

std::optional<Sound> SoundMaker::Take(const std::string& name) {
    const std::lock_guard guard(lock_);
    if (const auto made = made_.find(name); made != made_.end()) {
        Sound sound = std::move(made->second);
        made_.erase(made);
        return sound;
    }
    const auto job = std::ranges::find(jobs_, name, &Job::Name);
    if (job != jobs_.end()) std::rotate(jobs_.begin(), job, job + 1);
    return std::nullopt;
}

void SoundMaker::Work(const std::stop_token& stop) {
    std::unique_lock guard(lock_);
    while (ordered_.wait(guard, stop, [&] { return !jobs_.empty(); }) && !stop.stop_requested()) {
        const Job job = std::move(jobs_.front());
        jobs_.pop_front();
        guard.unlock();
        Sound sound = job.Make(stop);
        guard.lock();
        made_[job.Name] = std::move(sound);
    }
}

}  // namespace kestrova

#pragma once

#include <atomic>
#include <exception>
#include <functional>
#include <thread>

namespace kestrova {

/// One piece of work on a thread of its own. The main thread asks whether it is through; from then on it may read
/// what the work has made. Destroying it waits for the end.
class BackgroundTask {
public:
    explicit BackgroundTask(std::function<void()> work)
        : thread_([this, work = std::move(work)] { Run(work); }) {}

    bool IsCompleted() const { return isCompleted_.load(std::memory_order_acquire); }
    /// The error that ended the work, if one did. Only once it is completed.
    std::exception_ptr Error() const { return IsCompleted() ? error_ : nullptr; }
    bool IsFaulted() const { return Error() != nullptr; }

private:
    void Run(const std::function<void()>& work) noexcept {
        try {
            work();
        } catch (...) { error_ = std::current_exception(); }
        isCompleted_.store(true, std::memory_order_release);
    }

    std::exception_ptr error_;
    std::atomic<bool> isCompleted_ = false;
    std::jthread thread_;  // last: it starts when all else is there
};

}  // namespace kestrova

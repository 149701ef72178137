#pragma once

#include <atomic>
#include <exception>
#include <functional>
#include <thread>

namespace kestrova {

/// Runs a function on a thread of its own. Once IsCompleted() is true, the main thread may read the results. The
/// destructor waits for the thread to end.
class BackgroundTask {
public:
    explicit BackgroundTask(std::function<void()> work)
        : thread_([this, work = std::move(work)] { Run(work); }) {}

    bool IsCompleted() const { return isCompleted_.load(std::memory_order_acquire); }
    /// The exception that ended the function, or null. Null until the task is completed.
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
    std::jthread thread_;  // last: the thread uses the other members as soon as it starts
};

}  // namespace kestrova

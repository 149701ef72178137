#pragma once

#include <functional>
#include <string_view>

namespace kestrova {

enum class LogKind { Log, Warning, Error, Assertion, Exception };

/// The lowest log: what the engine itself has to say. The game's Logger stands on it.
class EngineLog {
public:
    using Capture = std::function<void(std::string_view message, std::string_view trace, LogKind kind)>;

    /// One receiver for the lines of this thread, called inside Write. Lines of other threads wait for its next
    /// DeliverWaiting, which the engine calls in every frame. Without a receiver they go to standard error.
    static void SetCapture(Capture capture);
    static void DeliverWaiting();

    static void Write(LogKind kind, std::string_view message, std::string_view trace = {});
    /// Inside a catch block: writes the error at hand. `where` stands in for a stack trace.
    static void WriteCurrentError(std::string_view where) noexcept;

    /// The last lines of all threads, oldest first, cut to a screen's width. Safe to read in a crash.
    static constexpr std::size_t RecentCount = 16;
    static const char* Recent(std::size_t index);  // empty: there were not so many
};

/// Runs one callback of the game. An error that escapes it is logged with where() and ends nothing else.
template <class Callback, class Where>
bool RunGuarded(Callback&& callback, Where&& where) noexcept {
    try {
        callback();
        return true;
    } catch (...) {
        EngineLog::WriteCurrentError(where());
        return false;
    }
}

}  // namespace kestrova

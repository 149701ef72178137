#pragma once

#include <functional>
#include <string_view>

namespace kestrova {

enum class LogKind { Log, Warning, Error, Assertion, Exception };

/// The log of the engine. The game's Logger writes through it.
class EngineLog {
public:
    using Capture = std::function<void(std::string_view message, std::string_view trace, LogKind kind)>;

    /// Sends this thread's lines to `capture`, inside Write. Lines of other threads are queued until this thread calls
    /// DeliverQueued, as the engine does in every frame. Without a capture all lines go to standard error.
    static void SetCapture(Capture capture);
    static void DeliverQueued();

    static void Write(LogKind kind, std::string_view message, std::string_view trace = {});
    /// Logs the exception that is being handled, so call it in a catch block. Its trace is `where`, which describes the
    /// failed code, and on further lines the functions that were running when it was thrown, unless a text is at fault.
    static void WriteCurrentError(std::string_view where) noexcept;

    /// The last RecentCount lines of all threads, the oldest first. Long lines are truncated. Safe to call in a crash
    /// handler.
    static constexpr std::size_t RecentCount = 16;
    static const char* GetRecentLine(std::size_t index);  // an empty text if there is no such line yet
};

/// Runs a callback of the game. If it throws, logs the exception together with the text from where(), and returns
/// false.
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

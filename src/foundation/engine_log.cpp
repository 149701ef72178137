#include "foundation/engine_log.h"

#include "foundation/control_characters.h"
#include "foundation/errors.h"
#include "foundation/stack_trace.h"

#include <array>
#include <atomic>
#include <cstdio>
#include <exception>
#include <mutex>
#include <string>
#include <vector>

namespace kestrova {

namespace {

thread_local EngineLog::Capture capture;

/// A line written by a thread without a capture. It waits until the thread with the capture calls DeliverQueued.
struct WaitingLine {
    LogKind Kind;
    std::string Message, Trace;
};
std::mutex waitingGuard;
std::vector<WaitingLine> waiting;
int captures = 0;

bool QueueForCapture(LogKind kind, std::string_view message, std::string_view trace) {
    const std::lock_guard lock(waitingGuard);
    if (captures) waiting.push_back({kind, std::string(message), std::string(trace)});
    return captures > 0;
}

using RecentLine = std::array<char, 200>;
std::array<RecentLine, EngineLog::RecentCount> recent{};
std::atomic<std::size_t> recentCount = 0;

void StoreRecentLine(std::string_view message) {
    RecentLine& line = recent[recentCount.fetch_add(1) % recent.size()];
    const std::size_t length = message.copy(line.data(), line.size() - 1);
    line[length] = 0;
}

std::string CurrentMessage() {
    try {
        throw;
    } catch (const std::exception& error) { return error.what(); } catch (...) {
        return "An error of unknown kind";
    }
}

/// The functions that were running when the current exception was thrown. Empty for a fault in a text: its message
/// names the place in the text, and the functions are only those that read it.
std::string CurrentFunctions() {
    try {
        throw;
    } catch (const SerializationError&) { return {}; } catch (...) {
        return DescribeThrow();
    }
}

}  // namespace

void EngineLog::SetCapture(Capture receiver) {
    {
        const std::lock_guard lock(waitingGuard);
        captures += int(bool(receiver)) - int(bool(capture));
        if (!captures) waiting.clear();
    }
    capture = std::move(receiver);
}

void EngineLog::DeliverQueued() {
    std::vector<WaitingLine> lines;
    {
        const std::lock_guard lock(waitingGuard);
        if (capture) lines.swap(waiting);
    }
    const Capture receiver = capture;
    for (const WaitingLine& line : lines) receiver(line.Message, line.Trace, line.Kind);
}

const char* EngineLog::GetRecentLine(std::size_t index) {
    const std::size_t count = recentCount.load();
    const std::size_t first = count > recent.size() ? count : 0;
    return recent[(first + index) % recent.size()].data();
}

void EngineLog::Write(LogKind kind, std::string_view message, std::string_view trace) {
    StoreRecentLine(message);
    if (const Capture receiver = capture) {  // a copy: the capture may call SetCapture
        receiver(message, trace, kind);
        return;
    }
    if (QueueForCapture(kind, message, trace)) return;
    constexpr std::size_t longest = 1'000;  // an error may quote a stranger's request
    std::string line(message.substr(0, longest));
    if (!trace.empty()) line.append(" | ").append(trace);
    std::fprintf(stderr, "%s\n", ReplaceControls(std::move(line)).c_str());
}

void EngineLog::WriteCurrentError(std::string_view where) noexcept {
    try {
        const std::string functions = CurrentFunctions();
        Write(LogKind::Exception, CurrentMessage(),
              std::string(where) + (functions.empty() ? "" : "\n") + functions);
    } catch (...) { std::fputs("The log failed while it reported an error.\n", stderr); }
}

}  // namespace kestrova

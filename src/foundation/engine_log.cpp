#include "foundation/engine_log.h"

#include <array>
#include <atomic>
#include <cstdio>
#include <exception>
#include <string>

namespace kestrova {

namespace {

thread_local EngineLog::Capture capture;

using RecentLine = std::array<char, 200>;
std::array<RecentLine, EngineLog::RecentCount> recent{};
std::atomic<std::size_t> recentCount = 0;

void Remember(std::string_view message) {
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

}  // namespace

void EngineLog::SetCapture(Capture receiver) { capture = std::move(receiver); }

const char* EngineLog::Recent(std::size_t index) {
    const std::size_t count = recentCount.load();
    const std::size_t first = count > recent.size() ? count : 0;
    return recent[(first + index) % recent.size()].data();
}

void EngineLog::Write(LogKind kind, std::string_view message, std::string_view trace) {
    Remember(message);
    if (const Capture receiver = capture) {  // a copy: it may be replaced while it runs
        receiver(message, trace, kind);
        return;
    }
    std::string line(message);
    if (!trace.empty()) line.append(" | ").append(trace);
    std::fprintf(stderr, "%s\n", line.c_str());
}

void EngineLog::WriteCurrentError(std::string_view where) noexcept {
    try {
        Write(LogKind::Exception, CurrentMessage(), where);
    } catch (...) { std::fputs("The log failed while it reported an error.\n", stderr); }
}

}  // namespace kestrova

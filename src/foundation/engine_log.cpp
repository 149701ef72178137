#include "foundation/engine_log.h"

#include <cstdio>
#include <exception>
#include <string>

namespace kestrova {

namespace {

thread_local EngineLog::Capture capture;

std::string CurrentMessage() {
    try {
        throw;
    } catch (const std::exception& error) { return error.what(); } catch (...) {
        return "An error of unknown kind";
    }
}

}  // namespace

void EngineLog::SetCapture(Capture receiver) { capture = std::move(receiver); }

void EngineLog::Write(LogKind kind, std::string_view message, std::string_view trace) {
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

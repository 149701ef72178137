#include "startup/crash_handler.h"

#include "foundation/engine_log.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <exception>

namespace kestrova::startup {

namespace {

constexpr int secondsToReport = 5;

void WriteToTerminal(const char* text) {
    [[maybe_unused]] const ssize_t written = write(STDERR_FILENO, text, std::strlen(text));
}

void WriteStackTrace() {
    void* places[64];
    const int count = backtrace(places, 64);
    for (int i = 2; i < count; ++i) {  // skips the crash handler's own functions
        Dl_info info{};
        dladdr(places[i], &info);
        // Static functions have no symbol name here. Print their offset in the binary, for addr2line.
        char place[256];
        std::snprintf(place, sizeof place, "%s+%#tx", info.dli_fname ? info.dli_fname : "?",
                      static_cast<char*>(places[i]) - static_cast<char*>(info.dli_fbase));
        const char* const name = info.dli_sname ? info.dli_sname : place;
        char* const readable = abi::__cxa_demangle(name, nullptr, nullptr, nullptr);
        WriteToTerminal("  ");
        WriteToTerminal(readable ? readable : name);
        WriteToTerminal("\n");
    }
}

void Report(const char* reason) {
    WriteToTerminal("\nThe game has crashed: ");
    WriteToTerminal(reason);
    WriteToTerminal("\nLast lines of the log:\n");
    for (std::size_t i = 0; i < EngineLog::RecentCount; ++i) {
        if (!*EngineLog::GetRecentLine(i)) continue;
        WriteToTerminal("  ");
        WriteToTerminal(EngineLog::GetRecentLine(i));
        WriteToTerminal("\n");
    }
    WriteToTerminal("Where it was:\n");
    WriteStackTrace();
}

void HandleSignal(int signal) {
    // Demangling allocates memory, and may hang if the heap is damaged. This alarm then ends the program.
    std::signal(SIGALRM, SIG_DFL);
    alarm(secondsToReport);
    Report(strsignal(signal));
    std::signal(signal, SIG_DFL);
    raise(signal);
}

}  // namespace

void InstallCrashHandler() {
    void* first[1];
    backtrace(first, 1);  // the first call loads a library; during a crash, that may fail
    // The handler gets its own stack, because the crash may be a stack overflow.
    static char reserve[64 * 1024];
    stack_t stack{};
    stack.ss_sp = reserve;
    stack.ss_size = sizeof reserve;
    sigaltstack(&stack, nullptr);
    struct sigaction action{};
    action.sa_handler = HandleSignal;
    action.sa_flags = SA_ONSTACK | int(SA_RESETHAND);
    for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) sigaction(signal, &action, nullptr);
    std::set_terminate([] {
        EngineLog::WriteCurrentError("terminate");
        std::abort();
    });
}

}  // namespace kestrova::startup

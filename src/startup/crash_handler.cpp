#include "startup/crash_handler.h"

#include "foundation/date_time.h"
#include "foundation/engine_log.h"
#include "foundation/stack_trace.h"
#include "platform/files.h"
#include "startup/driver_trial.h"

#include <dlfcn.h>
#include <fcntl.h>
#include <unistd.h>

#include <chrono>
#include <climits>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <exception>

namespace kestrova::startup {

namespace {

constexpr int secondsToReport = 5;
constexpr int crashes[] = {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT, SIGALRM};
constexpr const char* reportName = "crash.txt";

char reportPath[PATH_MAX] = "";
char thrownFrom[4096] = "";  // the functions that have thrown the exception that ends the program

void Write(int file, const char* text) {
    [[maybe_unused]] const ssize_t written = write(file, text, std::strlen(text));
}

void WriteLine(int file, const char* text) {
    Write(file, text);
    Write(file, "\n");
}

/// The mangled name of the function at this return address, or file and offset if it has none, for addr2line.
void FindName(const void* place, char* name, std::size_t size) {
    if (const char* const known = FindFunctionName(place)) {
        std::snprintf(name, size, "%s", known);
        return;
    }
    Dl_info library{};
    dladdr(place, &library);
    if (library.dli_sname) std::snprintf(name, size, "%s", library.dli_sname);
    else
        std::snprintf(name, size, "%s+%#tx", library.dli_fname ? library.dli_fname : "?",
                      static_cast<const char*>(place) - static_cast<const char*>(library.dli_fbase));
}

const char* Describe(int signal) {
#ifdef __GLIBC__
    return sigdescr_np(signal);  // strsignal may need memory
#else
    return strsignal(signal);
#endif
}

/// Demangled names are readable, but need memory: if the heap is damaged, the call may never return.
void WriteReport(int file, const char* reason, bool isDemangled) {
    Write(file, reason);
    Write(file, "\nLast lines of the log:\n");
    for (std::size_t i = 0; i < EngineLog::RecentCount; ++i)
        if (*EngineLog::GetRecentLine(i)) WriteLine(file, EngineLog::GetRecentLine(i));
    if (*thrownFrom) {
        WriteLine(file, "Thrown from:");
        WriteLine(file, thrownFrom);
    }
    WriteLine(file, "Where it was:");
    const StackTrace stack = StackTrace::Now();
    // Leaves out StackTrace::Now, this function, HandleSignal and the system's call of it
    constexpr std::size_t own = 4;
    for (std::size_t i = own; i < stack.Depth; ++i) {
        char name[1024];
        FindName(stack.Places[i], name, sizeof name);
        WriteLine(file, isDemangled ? Demangle(name).c_str() : name);
    }
}

void HandleSignal(int signal) {
    DriverTrial::StartAnew();
    // The report may need a lock that is never released, or crash, too. Then the program ends without the rest of it.
    for (const int each : crashes) std::signal(each, SIG_DFL);
    alarm(secondsToReport);
    const char* const reason = Describe(signal);
    if (const int file = *reportPath ? open(reportPath, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600) : -1;
        file >= 0) {
        WriteReport(file, reason, false);
        close(file);
    }
    Write(STDERR_FILENO, "\nThe game has crashed: ");
    WriteReport(STDERR_FILENO, reason, true);
    raise(signal);
}

}  // namespace

void InstallCrashHandler() {
    // The first calls load a library and read the program's file; during a crash, that may fail
    FindFunctionName(StackTrace::Now().Places[0]);
    // The handler gets its own stack, because the crash may be a stack overflow.
    static char reserve[64 * 1024];
    stack_t stack{};
    stack.ss_sp = reserve;
    stack.ss_size = sizeof reserve;
    sigaltstack(&stack, nullptr);
    struct sigaction action{};
    action.sa_handler = HandleSignal;
    action.sa_flags = SA_ONSTACK;
    for (const int signal : crashes) sigaction(signal, &action, nullptr);
    std::set_terminate([] {
        alarm(secondsToReport);  // the thread may hold the log's lock
        if (std::current_exception()) {
            std::snprintf(thrownFrom, sizeof thrownFrom, "%s", DescribeThrow().c_str());
            EngineLog::WriteCurrentError("terminate");
        }
        std::abort();
    });
}

void KeepCrashReport(const std::filesystem::path& folder) {
    std::snprintf(reportPath, sizeof reportPath, "%s", (folder / reportName).c_str());
}

void LogLastCrash(const platform::Files& files) {
    const auto log = [&] {
        const std::optional<std::string> report = files.Read(reportName);
        if (!report) return;
        const auto written = std::chrono::file_clock::to_sys(last_write_time(files.Folder() / reportName));
        const auto seconds = std::chrono::floor<std::chrono::seconds>(written.time_since_epoch());
        std::istringstream lines(*report);
        std::string reason, trace;
        std::getline(lines, reason);
        for (std::string line; std::getline(lines, line);) trace += Demangle(line.c_str()) + "\n";
        EngineLog::Write(LogKind::Exception,
                         "The game crashed at " + ToText(DateTime::FromUnix(seconds.count())) + ": " + reason,
                         trace);
        files.Delete(reportName);
    };
    RunGuarded(log, [] { return "The report of the last crash"; });
}

}  // namespace kestrova::startup

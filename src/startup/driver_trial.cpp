#include "startup/driver_trial.h"

#include <cstdlib>  // defines __GLIBC__

#ifndef __GLIBC__  // phones have one driver, and don't start a program anew
namespace kestrova::startup {

void DriverTrial::Begin(char**) {}
void DriverTrial::End() {}
void DriverTrial::StartAnew() {}

}  // namespace kestrova::startup
#else

#include <SDL_hints.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <filesystem>
#include <string_view>
#include <vector>

namespace kestrova::startup {

namespace {

/// Variables of the second start: for Mesa; for SDL, because GLX may have failed; and for EGL, which would otherwise
/// try the drivers of other makers first.
constexpr const char *software = "LIBGL_ALWAYS_SOFTWARE", *egl = SDL_HINT_VIDEO_X11_FORCE_EGL,
                     *eglDrivers = "__EGL_VENDOR_LIBRARY_FILENAMES";
constexpr const char* mesa = "/usr/share/glvnd/egl_vendor.d/50_mesa.json";

std::atomic<bool> isRunning = false;
std::string program, mesaAlone;
char** commandLine = nullptr;
std::vector<const char*> nextEnvironment;  // the second start's, with a null at its end

}  // namespace

void DriverTrial::Begin(char** words) {
    if (std::getenv(egl)) return;  // this is the second start
    program = std::filesystem::read_symlink("/proc/self/exe");
    commandLine = words;
    // Of variables with the same name, the first one counts
    nextEnvironment = {"LIBGL_ALWAYS_SOFTWARE=1", SDL_HINT_VIDEO_X11_FORCE_EGL "=1"};
    if (std::filesystem::exists(mesa)) {
        mesaAlone = std::string(eglDrivers) + "=" + mesa;
        nextEnvironment.push_back(mesaAlone.c_str());
    }
    for (char** each = environ; *each; ++each) nextEnvironment.push_back(*each);
    nextEnvironment.push_back(nullptr);
    std::atexit(&StartAnew);
    isRunning = true;
}

void DriverTrial::End() {
    isRunning = false;
    if (std::getenv(egl)) {  // a browser that the game opens must not inherit the variables
        unsetenv(software);
        unsetenv(egl);
        unsetenv(eglDrivers);
    }
}

void DriverTrial::StartAnew() {
    if (!isRunning) return;
    constexpr std::string_view message =
        "The graphics card's driver has failed. The game starts anew with Mesa's software driver.\n";
    [[maybe_unused]] const ssize_t written = write(STDERR_FILENO, message.data(), message.size());
    // The second start would inherit open files, an alarm, and the signal whose handler has called this function
    close_range(STDERR_FILENO + 1, ~0U, CLOSE_RANGE_CLOEXEC);
    alarm(0);
    sigset_t none;
    sigemptyset(&none);
    pthread_sigmask(SIG_SETMASK, &none, nullptr);
    execve(program.c_str(), commandLine, const_cast<char**>(nextEnvironment.data()));
}

}  // namespace kestrova::startup

#endif

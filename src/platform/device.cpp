#include "platform/device.h"

#include "foundation/engine_log.h"

#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>

#include <cstdlib>
#include <fstream>
#include <thread>

extern char** environ;

namespace kestrova::platform {

namespace {

std::string FirstLine(const char* file) {
    std::string line;
    std::ifstream text(file);
    std::getline(text, line);
    return line;
}

std::string DistributionName() {
    constexpr std::string_view key = "PRETTY_NAME=\"";
    std::ifstream facts("/etc/os-release");
    for (std::string line; std::getline(facts, line);)
        if (line.starts_with(key)) return line.substr(key.size(), line.rfind('"') - key.size());
    return "Linux";
}

/// The user's locale, such as "de_AT.UTF-8", from the environment variables in their order of precedence.
std::string LocaleName() {
    for (const char* const name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* const value = std::getenv(name); value && *value) return value;
    return "";
}

}  // namespace

Device Device::ThisOne() {
    Device device;
    device.Model = FirstLine("/sys/devices/virtual/dmi/id/product_name");
    if (device.Model.empty()) device.Model = "PC";
    utsname kernel{};
    uname(&kernel);
    device.OperatingSystem = DistributionName() + ", " + kernel.sysname + " " + kernel.release;
    const std::string locale = LocaleName();
    const bool isNamed = locale.size() >= 2 && locale != "POSIX" && locale[0] != 'C';
    device.Language = isNamed ? locale.substr(0, 2) : "en";
    if (isNamed && locale.size() >= 5 && locale[2] == '_') device.Country = locale.substr(3, 2);
    device.Processors = int(std::thread::hardware_concurrency());
    device.MemoryMegabytes = int(sysconf(_SC_PHYS_PAGES) * (sysconf(_SC_PAGESIZE) / 1024) / 1024);
    return device;
}

bool OpenLink(const std::string& address) {
    if (!address.starts_with("https://") && !address.starts_with("http://") &&
        !address.starts_with("mailto:")) {
        EngineLog::Write(LogKind::Warning, "This is no link that the game opens: " + address);
        return false;
    }
    // Start the program without a shell, which could interpret characters of the address as commands.
    const char* const words[] = {"xdg-open", address.c_str(), nullptr};
    pid_t opener = 0;
    if (posix_spawnp(&opener, words[0], nullptr, nullptr, const_cast<char**>(words), environ) != 0) {
        EngineLog::Write(LogKind::Warning, "Nothing here opens links. The address: " + address);
        return false;
    }
    std::thread([opener] { waitpid(opener, nullptr, 0); }).detach();
    return true;
}

}  // namespace kestrova::platform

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

/// The first of these environment variables that has a value, or an empty text.
std::string Setting(std::initializer_list<const char*> names) {
    for (const char* const name : names)
        if (const char* const value = std::getenv(name); value && *value) return value;
    return "";
}

struct Locale {
    std::string Language, Country;
};

/// Reads a name such as "de_AT.UTF-8" or "fil_PH". "C" and "POSIX" have neither language nor country.
Locale ReadLocale(const std::string& name) {
    char language[9] = {}, country[9] = {};
    std::sscanf(name.c_str(), "%8[a-z]_%8[A-Z]", language, country);
    return {language, country};
}

/// Returns false if the program ends with an error within `seconds`.
bool Succeeds(pid_t program, double seconds) {
    constexpr double pause = 0.01;
    for (double waited = 0; waited < seconds; waited += pause) {
        int result = 0;
        if (waitpid(program, &result, WNOHANG) != 0) return result == 0;
        std::this_thread::sleep_for(std::chrono::duration<double>(pause));
    }
    std::thread([program] { waitpid(program, nullptr, 0); }).detach();
    return true;
}

}  // namespace

Device Device::ThisOne() {
    Device device;
    device.Model = FirstLine("/sys/devices/virtual/dmi/id/product_name");
    if (device.Model.empty()) device.Model = "PC";
    utsname kernel{};
    uname(&kernel);
    device.OperatingSystem = DistributionName() + ", " + kernel.sysname + " " + kernel.release;
    const std::string name = Setting({"LC_ALL", "LC_MESSAGES", "LANG"});
    const Locale locale = ReadLocale(name);
    // LANGUAGE lists the preferred languages. It doesn't count if the locale is "C".
    const std::string languages = name == "C" ? "" : Setting({"LANGUAGE"});
    const Locale preferred = languages.empty() ? locale : ReadLocale(languages);
    device.Language = preferred.Language.empty() ? "en" : preferred.Language;
    device.Country = locale.Country.empty() ? preferred.Country : locale.Country;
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
    // Many desktops have no program for e-mails. xdg-open needs a moment to find out.
    constexpr double longestSearch = 2;
    if (Succeeds(opener, address.starts_with("mailto:") ? longestSearch : 0)) return true;
    EngineLog::Write(LogKind::Warning, "No program here opens this address: " + address);
    return false;
}

}  // namespace kestrova::platform

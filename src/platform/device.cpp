#include "platform/device.h"

#include "engine/engine.h"
#include "foundation/engine_log.h"
#include "foundation/languages.h"
#include "platform/links.h"

#include <SDL.h>
#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <sstream>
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

struct Locale {
    std::string Language, Country;
};

/// Reads a name such as "de_AT.UTF-8" or "fil_PH". "C" and "POSIX" have neither language nor country.
Locale ReadLocale(const std::string& name) {
    char language[9] = {}, country[9] = {};
    std::sscanf(name.c_str(), "%8[a-z]_%8[A-Z]", language, country);
    return {language, country};
}

/// The first language that the game has, from a list such as "ca:es_ES:es". Otherwise the first one of the list.
std::string ChooseLanguage(const std::string& list) {
    std::istringstream names(list);
    for (std::string name; std::getline(names, name, ':');)
        if (const std::string language = ReadLocale(name).Language;
            std::ranges::count(Languages, language) > 0)
            return language;
    return ReadLocale(list).Language;
}

/// The system's settings where there are no environment variables, e.g. "de_AT:en_US" on a phone.
std::string PreferredLocales() {
    std::string names;
    const std::unique_ptr<SDL_Locale, decltype(&SDL_free)> all(SDL_GetPreferredLocales(), &SDL_free);
    for (const SDL_Locale* each = all.get(); each && each->language; ++each)
        names += std::string(names.empty() ? "" : ":") + each->language + "_" +
                 (each->country ? each->country : "");
    return names;
}

/// Raises Links::Failed if xdg-open ends with an error.
void WatchOpener(pid_t opener, const std::string& address) {
    constexpr double longestSearch = 20;  // seconds; afterwards the error is one of the opened program
    const double end = GameClock().RealNow + longestSearch;
    const auto watch = std::make_shared<Connection>();
    *watch = Engine::Get().Input.Connect([=] {
        int result = 0;
        if (waitpid(opener, &result, WNOHANG) == 0) return;
        watch->Disconnect();
        if (result != 0 && GameClock().RealNow < end) Links::Failed.Raise(address);
    });
}

}  // namespace

Event<const std::string&> Links::Failed;

bool IsDesktopLinux() { return std::string_view(SDL_GetPlatform()) == "Linux"; }

std::string ReadEnvironment(std::initializer_list<const char*> names) {
    for (const char* const name : names)
        if (const char* const value = std::getenv(name); value && *value) return value;
    return "";
}

Device Device::ThisOne() {
    Device device;
    device.Model = FirstLine("/sys/devices/virtual/dmi/id/product_name");
    if (device.Model.empty()) device.Model = "PC";
    utsname kernel{};
    uname(&kernel);
    device.OperatingSystem = DistributionName() + ", " + kernel.sysname + " " + kernel.release;
    std::string name = ReadEnvironment({"LC_ALL", "LC_MESSAGES", "LANG"});
    if (name.empty()) name = PreferredLocales();
    const Locale locale = ReadLocale(name);
    // LANGUAGE lists the preferred languages. It doesn't count if the locale is "C".
    const std::string languages = name == "C" ? "" : ReadEnvironment({"LANGUAGE"});
    device.Language = ChooseLanguage(languages.empty() ? name : languages);
    if (device.Language.empty()) device.Language = "en";
    device.Country = locale.Country.empty() ? ReadLocale(languages).Country : locale.Country;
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
    if (!IsDesktopLinux()) return SDL_OpenURL(address.c_str()) == 0;
    // Start the program without a shell, which could interpret characters of the address as commands.
    const char* const words[] = {"xdg-open", address.c_str(), nullptr};
    pid_t opener = 0;
    if (posix_spawnp(&opener, words[0], nullptr, nullptr, const_cast<char**>(words), environ) != 0) {
        EngineLog::Write(LogKind::Warning, "Nothing here opens links. The address: " + address);
        return false;
    }
    WatchOpener(opener, address);
    return true;
}

}  // namespace kestrova::platform

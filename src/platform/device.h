#pragma once

#include <initializer_list>
#include <string>

namespace kestrova::platform {

/// Facts about the device, its system and its settings.
struct Device {
    std::string Model;            // "ThinkPad X220"
    std::string OperatingSystem;  // "Debian GNU/Linux 12 (bookworm), Linux 6.1.0"
    std::string Language;         // "en"
    std::string Country;          // "DE"; empty if the settings have none
    int Processors = 1;
    int MemoryMegabytes = 0;

    std::string CountryOrDefault() const { return Country.empty() ? "US" : Country; }

    static Device ThisOne();
};

/// False on phones, where SDL knows how the system opens links and where it keeps a program's data.
bool IsDesktopLinux();

/// The first of these environment variables that has a value, or an empty text.
std::string ReadEnvironment(std::initializer_list<const char*> names);

/// Opens a web page or a new e-mail in the player's default program. Returns false if `address` is neither, or if this
/// machine has no program that opens links.
bool OpenLink(const std::string& address);

}  // namespace kestrova::platform

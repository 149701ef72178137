#pragma once

#include <string>

namespace kestrova::platform {

/// What the machine says of itself.
struct Device {
    std::string Model;            // "ThinkPad X220"
    std::string OperatingSystem;  // "Debian GNU/Linux 12 (bookworm), Linux 6.1.0"
    std::string Language;         // "en"
    std::string Country;          // "DE"; empty when the settings name none
    int Processors = 1;
    int MemoryMegabytes = 0;

    std::string CountryOrDefault() const { return Country.empty() ? "US" : Country; }

    static Device ThisOne();
};

/// Opens a web page or a new message in the program that the player uses for it. False when there is none.
bool OpenLink(const std::string& address);

}  // namespace kestrova::platform

#pragma once

#include "foundation/development.h"
#include "platform/platform.h"

#include <glm/vec2.hpp>

namespace kestrova::startup {

/// The command line options of ./play.
struct Options {
    std::string Scene;   // name of a scene to show alone, without the game
    std::string Screen;  // name of a template in assets/ui, to show in the game
    std::string Screenshot;
    std::optional<double> At;  // time of the screenshot, in seconds after the first screen has opened
    std::optional<glm::ivec2> Size;
    /// Positions to tap, one every half second; in pixels from the upper left corner
    std::vector<glm::vec2> Taps;
    PlatformKind As = PlatformKind::Desktop;
    std::filesystem::path Data;
    std::string Certificates;  // Platform::Certificates
    bool IsFresh = false;
    std::string Start;          // name of a local_server::StartPreset: what a new player owns
    double PaymentSeconds = 0;  // duration of a purchase for real money
    bool WantsHelp = false;

    /// Throws ArgumentError for an unknown option or an invalid value.
    static Options Parse(const std::vector<std::string>& words);
};

}  // namespace kestrova::startup

#pragma once

#include "foundation/development.h"
#include "platform/platform.h"

#include <glm/vec2.hpp>

namespace kestrova::startup {

/// The command line options of ./play.
struct Options {
    std::string Scene;   // a single scene, without the game
    std::string Screen;  // a template of assets/ui, shown in the game
    std::string Screenshot;
    std::optional<double> At;  // time of the screenshot, in seconds after the first screen has opened
    std::optional<glm::ivec2> Size;
    std::vector<glm::vec2> Taps;  // one every half second, pixels from the upper left corner
    PlatformKind As = PlatformKind::Desktop;
    std::filesystem::path Data;
    bool IsFresh = false;
    std::string Start;          // name of a local_server::StartPreset: what a new player owns
    double PaymentSeconds = 0;  // duration of a purchase for real money
    bool WantsHelp = false;

    /// Throws ArgumentError for an unknown option or an invalid value.
    static Options Parse(const std::vector<std::string>& words);
};

}  // namespace kestrova::startup

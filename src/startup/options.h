#pragma once

#include "foundation/development.h"
#include "platform/platform.h"

#include <glm/vec2.hpp>

namespace kestrova::startup {

/// What somebody wrote after ./play.
struct Options {
    std::string Scene;   // one place alone
    std::string Screen;  // one template of assets/ui, over the game of a player
    std::string Screenshot;
    std::optional<double> At;  // seconds from the first screen to the picture
    std::optional<glm::ivec2> Size;
    std::vector<glm::vec2> Taps;  // one every half second, pixels from the upper left corner
    PlatformKind As = PlatformKind::Desktop;
    std::filesystem::path Data;
    bool IsFresh = false;
    std::string Start;          // what a new player owns, see the local server
    double PaymentSeconds = 0;  // of each purchase for real money
    bool WantsHelp = false;

    /// An option that does not exist, or a value that does not fit, is an ArgumentError.
    static Options Parse(const std::vector<std::string>& words);
};

}  // namespace kestrova::startup

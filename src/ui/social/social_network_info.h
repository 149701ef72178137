#pragma once

#include "foundation/game/social_network_name.h"

#include <string>

namespace kestrova::ui {

/// How a social network looks in the game.
struct SocialNetworkInfo {
    SocialNetworkName Name;
    std::string LocalizedName;  // a text of the group Social
    std::string PictureName;    // for a card
    std::string IconName;       // for a row
};

const SocialNetworkInfo& InfoOf(SocialNetworkName network);

}  // namespace kestrova::ui

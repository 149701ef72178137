#pragma once

#include "foundation/enum.h"

namespace kestrova {

ENUM(SocialNetworkName, Facebook = 1, VK = 10, GameCenter, GooglePlay, AppleSignIn)

}  // namespace kestrova

#pragma once

#include "foundation/event.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::startup {

class AuthorizationController;

/// Lets the player connect his army with social networks, and gives him what the server answers: the first connection is
/// rewarded.
class SocialAccounts {
public:
    SocialAccounts(AuthorizationController& authorization, model::Player& player);

private:
    Connection links_;
};

}  // namespace kestrova::startup

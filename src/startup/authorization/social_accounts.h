#pragma once

#include "foundation/event.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::startup {

class AuthorizationController;

/// Lets the player connect his account to social networks, and applies the server's answers to the model, e.g. the
/// reward for the first connection.
class SocialAccounts {
public:
    SocialAccounts(AuthorizationController& authorization, model::Player& player);

private:
    Connection links_;
};

}  // namespace kestrova::startup

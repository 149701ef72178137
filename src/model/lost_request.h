#pragma once

#include "foundation/event.h"

#include <functional>

namespace kestrova::model {

class Player;

/// Whether any request has no answer yet, or a login is running.
bool IsAnyRequestPending();

/// Calls `then` after the next login, as soon as no request is pending, and only once. A login drops unanswered requests, but
/// repeats those that failed because of an expired session. Ends with the connection.
[[nodiscard]] Connection WhenRequestLost(Player& player, std::function<void()> then);

}  // namespace kestrova::model

#pragma once

#include "foundation/event.h"

#include <functional>

namespace kestrova::model {

class Player;

/// Whether any request is waiting for its answer, including a login.
bool IsAnyRequestPending();

/// Calls `then` once, when the next login is over and no request is pending any more. If a request has no answer by
/// then, it was lost: a login drops unanswered requests and repeats only those that failed because the session had
/// expired. Destroy the returned connection when the answer arrives.
[[nodiscard]] Connection WhenRequestLost(Player& player, std::function<void()> then);

}  // namespace kestrova::model

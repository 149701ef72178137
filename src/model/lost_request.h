#pragma once

#include "foundation/event.h"

#include <functional>

namespace kestrova::model {

class Player;

/// The server has not answered all that was asked, or a login is under way.
bool IsAnythingOnItsWay();

/// A login loses what waits for an answer, but not what met an expired session: that is on its way again. `then` is called
/// when nothing is any more, and only once. As long as the connection lives.
[[nodiscard]] Connection WhenLost(Player& player, std::function<void()> then);

}  // namespace kestrova::model

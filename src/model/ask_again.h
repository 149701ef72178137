#pragma once

#include "foundation/event.h"

#include <functional>

namespace kestrova::model {

/// Sends a window's request again after a login, because a login drops unanswered requests. It does so only once: if
/// the server refuses the request, the game also logs in again, and the repetitions would never end.
class AskAgain {
public:
    /// Calls `ask` after the first login, and `giveUp` after a second login if no answer has arrived in between.
    /// Stops when the returned connection is destroyed.
    [[nodiscard]] Connection AtLogin(std::function<void()> ask, std::function<void()> giveUp);
    void MarkAnswered() { isAskedAgain_ = false; }

private:
    bool isAskedAgain_ = false;
};

}  // namespace kestrova::model

#pragma once

#include "foundation/event.h"

#include <functional>

namespace kestrova::model {

/// Repeats a window's request after a login, which drops unanswered requests. Since the game also logs in again after a
/// refusal, a repeated request without an answer is not repeated a second time.
class AskAgain {
public:
    /// Calls `ask` after the first login without an answer and `giveUp` after the second one. Ends with the connection.
    [[nodiscard]] Connection AtLogin(std::function<void()> ask, std::function<void()> giveUp);
    void Answered() { isAskedAgain_ = false; }

private:
    bool isAskedAgain_ = false;
};

}  // namespace kestrova::model

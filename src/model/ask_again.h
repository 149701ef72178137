#pragma once

#include "foundation/event.h"

#include <functional>

namespace kestrova::model {

/// For a window that needs an answer: a login loses what was asked before it, so the window asks again. But a login also
/// follows when the server refuses: whoever has asked again without an answer gives up.
class AskAgain {
public:
    /// As long as the connection lives.
    [[nodiscard]] Connection AtLogin(std::function<void()> ask, std::function<void()> giveUp);
    void Answered() { isAskedAgain_ = false; }

private:
    bool isAskedAgain_ = false;
};

}  // namespace kestrova::model

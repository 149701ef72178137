#pragma once

#include <memory>

/// Fingers rest while the game waits. Scenes without the overlay do without.
namespace kestrova::ui {

/// Until the server has answered all that was asked so far, or a failure is shown. Say it after asking; what could not be
/// sent keeps nobody waiting.
void WaitForAnswer();

/// As long as somebody keeps it: a purchase, an account, soldiers who still walk. A callback that keeps one ends it by
/// dying, also when it is never called.
using Waiting = std::shared_ptr<const void>;
[[nodiscard]] Waiting StartWaiting();
/// The same while something is shown that nobody should miss: no dots come before it.
[[nodiscard]] Waiting HoldFingers();
/// In the place of messages: those wait until the dots are gone.
bool AreDotsShown();

}  // namespace kestrova::ui

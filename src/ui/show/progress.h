#pragma once

#include <memory>

/// Blocks the player's input while the game waits. Does nothing in scenes without a ProgressHUD.
namespace kestrova::ui {

/// Blocks input until the server has answered all requests so far, or a failure is shown. Call it after sending a
/// request. Does nothing if no request is under way.
void BlockInputUntilAnswer();

/// Input is blocked as long as a Waiting exists, e.g. during a purchase. A callback can capture it: input is then
/// released when the callback is destroyed, even if it was never called.
using Waiting = std::shared_ptr<const void>;
[[nodiscard]] Waiting BlockInput();
/// Like BlockInput, but for an animation: the loading dots appear later, so that they don't cover the animation.
[[nodiscard]] Waiting BlockInputDuringAnimation();
/// True while the loading dots are shown. Short messages must wait, because they appear in the same place.
bool AreDotsShown();

}  // namespace kestrova::ui

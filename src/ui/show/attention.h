#pragma once

#include <memory>

/// Before a feature shows a popup or a message that the player hasn't asked for, it must check whether he is busy.
namespace kestrova::ui {

/// True while the player should watch something, e.g. a moving camera or a reward that flies to his resources.
bool IsPlayerBusy();
/// True while a tutorial message is shown.
bool IsTutorialMessageShown();
/// Continues as after a tap beside all buttons. False: no tutorial message waits for a tap.
bool ContinueTutorialMessage();

/// IsPlayerBusy is true as long as an Attention exists. In a template, add the component "KeepsAttention": {} instead.
using Attention = std::shared_ptr<const void>;
[[nodiscard]] Attention KeepAttention();

}  // namespace kestrova::ui

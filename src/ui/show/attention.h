#pragma once

#include <memory>

/// Whoever has something to say or to show by himself asks first whether the player has eyes for it.
namespace kestrova::ui {

/// Something loads, is awaited, counted or greeted, or flies to its place: what comes by itself waits for its end.
bool IsPlayerBusy();
/// A lesson or the story speaks to him.
bool IsPlayerSpokenTo();

/// He is busy as long as somebody keeps this. An object says "KeepsAttention": {} in its template instead.
using Attention = std::shared_ptr<const void>;
[[nodiscard]] Attention KeepAttention();

}  // namespace kestrova::ui

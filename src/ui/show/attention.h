#pragma once

/// Whoever has something to say or to show by himself asks first whether the player has eyes for it.
namespace kestrova::ui {

/// Something loads, is awaited, counted or greeted, or flies to its place: what comes by itself waits for its end.
bool IsPlayerBusy();
/// A lesson or the story speaks to him.
bool IsPlayerSpokenTo();

}  // namespace kestrova::ui

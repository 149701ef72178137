#pragma once

#include "engine/handle.h"

namespace kestrova::ui {

class Popup;

/// True while a common popup is open, which every scene can show: a notice, the quit question, the battle's pause or
/// the request for a rating. The GDPR consent doesn't count.
bool IsCommonPopupOpen();
/// True while a common popup or a popup of the scene is open. The scene's 3D objects then ignore taps.
bool IsAnyPopupOpen();
/// The topmost popup, or null if none is open.
Handle<Popup> TopPopup();
/// Call it when a popup has opened by itself. The popup ignores taps for 0.7 seconds: the player's finger may be on its
/// way to a button behind the popup, and would pay for an offer.
void ShieldUnexpectedPopup();

}  // namespace kestrova::ui

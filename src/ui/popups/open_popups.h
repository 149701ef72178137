#pragma once

#include "engine/handle.h"

namespace kestrova::ui {

class Popup;

/// A popup that every scene can show: a notice, the quit question, the battle's pause or the request for a rating.
bool IsCommonPopupOpen();
/// A common popup or one of the scene. Meanwhile the objects of the scene ignore taps.
bool IsAnyPopupOpen();
/// The topmost popup, or null if none is open.
Handle<Popup> TopPopup();

}  // namespace kestrova::ui

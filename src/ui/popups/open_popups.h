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

}  // namespace kestrova::ui

#pragma once

#include "engine/handle.h"

namespace kestrova::ui {

class Popup;

/// One of those that every scene can show: a notice, the question whether to quit, the pause, the request for a rating.
bool IsCommonPopupOpen();
/// One of those or of the scene's own. Things of the world rest meanwhile.
bool IsAnyPopupOpen();
/// The one before all others. None: no popup is open.
Handle<Popup> TopPopup();

}  // namespace kestrova::ui

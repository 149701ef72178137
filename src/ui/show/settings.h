#pragma once

namespace kestrova::ui {

/// Sound, language, the player's accounts, and help.
void ShowSettings();

}  // namespace kestrova::ui

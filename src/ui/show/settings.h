#pragma once

namespace kestrova::ui {

/// Opens the settings: sound, language, the player's accounts and support.
void ShowSettings();

}  // namespace kestrova::ui

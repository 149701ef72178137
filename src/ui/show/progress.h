#pragma once

namespace kestrova::ui {

/// Fingers rest while the game waits for an answer of the server. Scenes without the overlay do without.
void ShowProgress();
void HideProgress();

}  // namespace kestrova::ui

#pragma once

namespace kestrova::ui {

/// The letters that wait for the player.
void ShowInbox();

}  // namespace kestrova::ui

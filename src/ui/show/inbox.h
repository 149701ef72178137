#pragma once

namespace kestrova::ui {

/// The letters that wait for the player.
void ShowInbox();
/// The same after all that is more important, if there are more new ones than when this was last asked. False: no.
bool OfferInbox();

}  // namespace kestrova::ui

#pragma once

namespace kestrova::ui {

/// Opens the inbox with the player's messages.
void ShowInbox();
/// Queues the inbox popup if the number of new messages has grown since the last call. False: it has not.
bool QueueInboxIfNew();

}  // namespace kestrova::ui

#pragma once

namespace kestrova::ui {

/// Opens the inbox with the player's messages.
void ShowInbox();
/// Queues the inbox popup if the player has more new messages than at the last call, or than he left in the inbox.
/// Returns whether it was queued.
bool QueueInboxIfNew();

}  // namespace kestrova::ui

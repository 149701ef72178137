#pragma once

#include "engine/core.h"
#include "platform/android.h"

/// Requests Android's permissions while the game runs. On other platforms everything is permitted.
namespace kestrova::startup::PermissionGranter {

/// Raised when the player has answered a request, with true if the permission is granted. If the request has opened the
/// phone's settings, raised when the player returns from them.
inline Event<bool> PermissionGranted;

bool IsPermitted(platform::AndroidPermission permission);
/// Explains the permission and requests it. If the player has blocked the request for good, opens the phone's settings
/// instead, where he can still grant it.
void GrantPermission(platform::AndroidPermission permission);

/// Requests a permission during the game's start, and ends after any answer. After two refusals the player isn't asked
/// again.
Routine AskAtStart(platform::AndroidPermission permission);

}  // namespace kestrova::startup::PermissionGranter

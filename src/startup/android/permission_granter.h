#pragma once

#include "engine/core.h"
#include "platform/android.h"

/// Permissions that the player gives while the game runs. Outside Android everything is permitted.
namespace kestrova::startup::PermissionGranter {

/// How the request ended. It may take until the player comes back from the phone's settings.
inline Event<bool> PermissionGranted;

bool IsPermitted(platform::AndroidPermission permission);
/// Explains and asks. Once the player has refused for good, the phone's settings are the only way, and are opened.
void GrantPermission(platform::AndroidPermission permission);

/// Asks while the game starts, and goes on whatever the answer. Who has refused twice is not asked again.
Routine AskAtStart(platform::AndroidPermission permission);

}  // namespace kestrova::startup::PermissionGranter

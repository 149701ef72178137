#pragma once

#include "engine/core.h"

namespace kestrova::startup {

/// For developers and tests: creates a screen, popup or widget from its template in assets/ui, and shows it with the
/// player's data instead of the current screen.
Handle<SceneObject> ShowExample(const std::string& name);
/// Like ShowExample, but if the scene has this screen itself, opens it instead of a copy. The player can then go on
/// normally.
void OpenExample(const std::string& name);
/// True if the template belongs to a battle. It then needs a battle's scene: call BeginExampleBattle first.
bool IsOfBattle(const std::string& name);
void BeginExampleBattle();

/// True when the game has loaded and waits for the player's input.
bool IsReadyForInput();

}  // namespace kestrova::startup

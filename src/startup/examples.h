#pragma once

#include "engine/core.h"

namespace kestrova::startup {

/// Shows one screen, popup or widget of assets/ui in the place of the current screen, with something of the player's own
/// in it: for developers and tests.
Handle<SceneObject> ShowExample(const std::string& name);
/// The same for whoever wants to go on from there: a screen of this scene is opened itself, not a copy.
void OpenExample(const std::string& name);
/// Whether it shows something of a battle. Then begin one first, which leads to another scene.
bool IsOfBattle(const std::string& name);
void BeginExampleBattle();

/// The game has loaded, and the player can do something.
bool IsPlayerAsked();

}  // namespace kestrova::startup

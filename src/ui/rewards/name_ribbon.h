#pragma once

#include "engine/core.h"

namespace kestrova::ui {

/// Names whom or what the player is shown. It stays until somebody takes it away.
Handle<SceneObject> ShowNameRibbon(SceneObject& parent, const std::string& title, const std::string& line);

}  // namespace kestrova::ui

#pragma once

#include "engine/core.h"

namespace kestrova::ui {

/// Shows a ribbon with the name of what the player sees, e.g. of a new soldier. The caller must destroy it.
Handle<SceneObject> ShowNameRibbon(SceneObject& parent, const std::string& title, const std::string& line);

}  // namespace kestrova::ui

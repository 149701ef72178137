#pragma once

#include "engine/ui/scroll_view.h"

namespace kestrova {

/// The list that a finger or the wheel moves there: the one around what it touches or, where its cards and gaps take no
/// touch themselves, the one whose window lies on the touched ground.
Handle<ScrollView> ListUnder(Handle<SceneObject> touched, glm::vec2 units);

}  // namespace kestrova

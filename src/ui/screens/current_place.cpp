#include "ui/screens/current_place.h"

#include "engine/engine.h"
#include "foundation/game/scene_name.h"

namespace kestrova::ui {

bool IsInMilitaryBase() { return Engine::Get().SceneName() == EnumName(SceneName::MilitaryBase); }

}  // namespace kestrova::ui

#include "startup/unauthorized_location.h"

#include "scene/military_base_location.h"

namespace kestrova::startup {

void UnauthorizedLocation::EnterMilitaryBase() {
    Game.ChangeLocation(std::make_unique<scene::MilitaryBaseLocation>(Game), SceneName::MilitaryBase);
}

}  // namespace kestrova::startup

#include "startup/unauthorized_location.h"

#include "base/military_base_location.h"

namespace kestrova::startup {

void UnauthorizedLocation::EnterMilitaryBase() {
    Game.ChangeLocation(std::make_unique<base::MilitaryBaseLocation>(Game), SceneName::MilitaryBase);
}

}  // namespace kestrova::startup

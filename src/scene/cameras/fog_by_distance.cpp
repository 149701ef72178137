#include "scene/cameras/fog_by_distance.h"

#include "engine/templates/register_component.h"

namespace kestrova::scene {

REGISTER_COMPONENT(FogByDistance)

void FogByDistance::LateFrame() {
    const float distance = glm::distance(Eye->World().Position, Object().World().Position);
    const float share = glm::clamp((distance - NearDistance) / (FarDistance - NearDistance), 0.f, 1.f);
    Object().Get<Surroundings>()->FogEnd = glm::mix(NearFogEnd, FarFogEnd, share);
}

}  // namespace kestrova::scene

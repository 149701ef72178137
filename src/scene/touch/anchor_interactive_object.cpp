#include "scene/touch/anchor_interactive_object.h"

#include "engine/templates/register_component.h"

namespace kestrova::scene {

REGISTER_COMPONENT(AnchorInteractiveObject)

}  // namespace kestrova::scene

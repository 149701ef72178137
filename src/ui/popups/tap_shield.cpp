#include "ui/popups/tap_shield.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(TapShield)

}  // namespace kestrova::ui

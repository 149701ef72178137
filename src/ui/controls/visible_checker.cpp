#include "ui/controls/visible_checker.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(VisibleChecker)

}  // namespace kestrova::ui

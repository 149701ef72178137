#include "ui/controls/visible_checker.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(VisibleChecker)

void VisibleChecker::Frame() {
    const bool wasSeen = std::exchange(isSeen_, std::exchange(isDrawn_, false));
    if (isSeen_ && !wasSeen) Appeared.Raise(*this);
    if (Child) Child->SetActive(isSeen_);
}

}  // namespace kestrova::ui

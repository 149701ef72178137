#include "ui/controls/visible_checker.h"

#include "engine/templates/register_component.h"
#include "engine/ui/rect.h"

namespace kestrova::ui {

REGISTER_COMPONENT(VisibleChecker)

void VisibleChecker::Frame() {
    const bool wasSeen = std::exchange(isSeen_, std::exchange(isDrawn_, false));
    if (isSeen_ && !wasSeen) Appeared.Raise(*this);
    if (Child) Child->SetActive(isSeen_);
}

/// Shows the contents of a new widget before it is drawn for the first time. The layout has placed it by now, so its
/// position tells whether it is visible.
void VisibleChecker::LateFrame() {
    if (!std::exchange(isNew_, false)) return;
    isDrawn_ = IsInWindow();
    Frame();
}

bool VisibleChecker::IsInWindow() const {
    const Handle<Panel> window = Object().GetAbove<Panel>();
    if (!window) return false;
    const Affine toWindow = Affine(window->Object().World()).Inverse() * Affine(Object().World());
    const Box room = window->LocalBox(), own = LocalBox();
    const glm::vec2 least = toWindow(own.Min), most = toWindow(own.Max);
    return least.x < room.Max.x && most.x > room.Min.x && least.y < room.Max.y && most.y > room.Min.y;
}

}  // namespace kestrova::ui

#include "engine/ui/placing.h"

#include "engine/ui/widgets.h"

namespace kestrova {

void Placing::Apply(SceneObject& object) const {
    const Handle<Rect> rect = RectOf(object);
    if (!rect) return;
    auto* const widget = dynamic_cast<Widget*>(rect.Get());
    if (auto* sprite = dynamic_cast<Sprite*>(widget); sprite && !IsSized) sprite->HasNaturalSize = true;
    if (auto* label = dynamic_cast<Label*>(widget); label && IsSized && label->Fit == TextFit::Grow)
        label->Fit = TextFit::Shrink;
    if (IsSized) {
        const glm::vec2 size = glm::max(Size, glm::vec2(0));
        if (widget) widget->Resize(size);
        else rect->PlaceIn({-size * 0.5f, size * 0.5f});
    }
    const bool isMeasured = IsSized && (Size.x <= 0 || Size.y <= 0);  // from the parent
    if (!IsPlaced && !isMeasured) return;                             // a plain position
    if (!widget) object.SetLocalPosition({0, 0, 0});  // a bare panel's window moves, not its contents

    const auto anchor = [this](int axis, Rect::Anchor& low, Rect::Anchor& high) {
        const bool fillsParent = IsSized && Size[axis] <= 0;
        const float edge = At[axis], extent = IsSized ? Size[axis] : 0;
        const float shift = edge == 1 ? -Offset[axis] : Offset[axis];  // away from the named edge
        low = {true, fillsParent ? 0 : edge, shift - extent * edge};
        high = {true, fillsParent ? 1 : edge, shift + extent * (1 - edge)};
    };
    anchor(0, rect->Left, rect->Right);
    anchor(1, rect->Bottom, rect->Top);
    rect->PlaceAgain();
}

}  // namespace kestrova

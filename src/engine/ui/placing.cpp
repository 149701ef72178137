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
    // A size of 0 or less is added to the size of the parent.
    const bool isMeasured = IsSized && (Size.x <= 0 || Size.y <= 0);
    // If the template only sets a position, the object already has it.
    if (!IsPlaced && !isMeasured) return;
    // An object without a widget is a panel: its clipping window moves instead of the object.
    if (!widget) object.SetLocalPosition({0, 0, 0});

    const auto anchor = [this](int axis, Rect::Anchor& low, Rect::Anchor& high) {
        const bool fillsParent = IsSized && Size[axis] <= 0;
        const float edge = At[axis], extent = IsSized ? Size[axis] : 0;
        // A positive offset leads away from the edge.
        const float shift = edge == 1 ? -Offset[axis] : Offset[axis];
        low = {true, fillsParent ? 0 : edge, shift - extent * edge};
        high = {true, fillsParent ? 1 : edge, shift + extent * (1 - edge)};
    };
    anchor(0, rect->Left, rect->Right);
    anchor(1, rect->Bottom, rect->Top);
    rect->PlaceAgain();
}

}  // namespace kestrova

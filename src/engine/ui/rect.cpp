#include "engine/ui/rect.h"

#include "engine/templates/register_component.h"

namespace kestrova {

REGISTER_COMPONENT(Rect)
REGISTER_COMPONENT(Widget)
REGISTER_COMPONENT(Panel)
REGISTER_COMPONENT(Hitbox)

Affine::Affine(const Transform& pose) : Origin(pose.Position) {
    if (pose.Rotation.w == 1) {  // not rotated, like nearly all widgets
        X = {pose.Scale.x, 0};
        Y = {0, pose.Scale.y};
        return;
    }
    X = glm::vec2(pose.Rotation * glm::vec3(pose.Scale.x, 0, 0));
    Y = glm::vec2(pose.Rotation * glm::vec3(0, pose.Scale.y, 0));
}

Affine Affine::Inverse() const {
    const float area = X.x * Y.y - Y.x * X.y;
    if (area == 0) return {{0, 0}, {0, 0}, {1e9f, 1e9f}};  // scaled to 0: no point is inside
    Affine inverse{{Y.y / area, -X.y / area}, {-Y.x / area, X.x / area}, {0, 0}};
    inverse.Origin = -inverse(Origin);
    return inverse;
}

Box Rect::TargetOf(const Anchor& anchor, const Box& above) const {
    const Rect* const other = anchor.Target.Get();
    if (!other) return above;
    const Handle<SceneObject> parent = Object().Parent();
    const Affine toParent = parent ? Affine(parent->World()).Inverse() : Affine();
    const Affine across = toParent * Affine(other->Object().World());
    return {across(other->AnchorBox().Min), across(other->AnchorBox().Max)};
}

/// Places both edges of one axis between the edges of the target.
static void PlaceBetween(float from, float to, Rect::Anchor& low, Rect::Anchor& high, float& min,
                         float& max) {
    const float size = max - min;
    if (low.IsSet && high.IsSet && low.Relative == high.Relative) {
        // Both edges are anchored to the same line. If the widget was resized after the last layout, it grows away from
        // this line.
        const float grown = size - (high.Absolute - low.Absolute);
        low.Absolute -= grown * low.Relative;
        high.Absolute += grown * (1 - high.Relative);
    }
    if (low.IsSet) min = glm::mix(from, to, low.Relative) + low.Absolute;
    if (high.IsSet) max = glm::mix(from, to, high.Relative) + high.Absolute;
    if (!high.IsSet) max = min + size;
    else if (!low.IsSet) min = max - size;
}

void Rect::ApplyAnchors(const Box& above) {
    const Anchor* first = nullptr;
    for (const Anchor* each : {&Bottom, &Top, &Right, &Left})
        if (each->IsSet) first = each;
    if (!first) return;
    const Box target = TargetOf(*first, above);
    // Not the size of PlacedBox: far from the origin it has rounding errors and would seem to have changed.
    if (target == lastTarget_ && AnchorBox().Size() == lastSize_) return;
    lastTarget_ = target;
    Box box = PlacedBox();
    PlaceBetween(target.Min.x, target.Max.x, Left, Right, box.Min.x, box.Max.x);
    PlaceBetween(target.Min.y, target.Max.y, Bottom, Top, box.Min.y, box.Max.y);
    PlaceIn(box);
    lastSize_ = AnchorBox().Size();
}

Box Widget::LocalBox() const {
    const glm::vec2 size{Width, Height};
    return {-Pivot * size, (1.f - Pivot) * size};
}

void Widget::PlaceIn(Box box) {
    Resize(glm::max(box.Size(), glm::vec2(0)));
    Object().SetLocalPosition({box.Min + Pivot * box.Size(), Object().Local().Position.z});
}

void Hitbox::SetPrice(const std::string& kind) {
    if (std::exchange(price_, kind) != kind) since_ = GameClock().SeenNow;
}

Box Hitbox::LocalBox() const {
    const glm::vec2 center{Center};
    if (Size.x > 0) return {center - Size * 0.5f, center + Size * 0.5f};
    const Handle<Rect> rect = RectOf(Object());
    return rect ? rect->LocalBox() : Box();
}

Handle<Rect> RectOf(const SceneObject& object) {
    if (const Handle<Widget> widget = object.Get<Widget>()) return widget;
    return object.Get<Panel>();
}

namespace {

class BoundsFinder {
public:
    void Add(const SceneObject& object, const Affine& place) {
        if (Widget* widget = object.Get<Widget>().Get()) {
            widget->FitSize();
            const Box own = widget->LocalBox();
            Add(place(own.Min));
            Add(place(own.Max));
            if (place.X.y != 0 || place.Y.x != 0) {  // rotated
                Add(place({own.Min.x, own.Max.y}));
                Add(place({own.Max.x, own.Min.y}));
            }
        }
        for (int i = 0; i < object.ChildCount(); ++i)
            if (const SceneObject& child = object.Child(i); child.IsActive())
                Add(child, place * Affine(child.Local()));
    }
    Box Result() const { return found_.Min.x <= found_.Max.x ? found_ : Box(); }

private:
    void Add(glm::vec2 point) {
        found_.Min = glm::min(found_.Min, point);
        found_.Max = glm::max(found_.Max, point);
    }
    Box found_{glm::vec2(std::numeric_limits<float>::infinity()),
               glm::vec2(-std::numeric_limits<float>::infinity())};
};

}  // namespace

Box BoundsOf(const SceneObject& content, const SceneObject& relativeTo) {
    Affine place;
    for (const SceneObject* each = &content; each != &relativeTo; each = each->Parent().Get())
        place = Affine(each->Local()) * place;
    BoundsFinder finder;
    finder.Add(content, place);
    return finder.Result();
}

}  // namespace kestrova

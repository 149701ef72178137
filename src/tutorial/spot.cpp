#include "tutorial/spot.h"

#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/ui/ui.h"

namespace kestrova::tutorial {

namespace {

glm::vec2 ToScreen(glm::vec3 world) {
    const Handle<Camera> camera = Camera::Main();
    return camera ? Ui::Get().ToUnits(camera->WorldToScreen(world)) : glm::vec2(0);
}

Spot OfWidget(const SceneObject& target) {
    const Handle<Hitbox> touched = target.GetBelow<Hitbox>(Inactive::Included);
    const Handle<Rect> rect = RectOf(target);
    const Box box = touched ? touched->LocalBox() : rect ? rect->LocalBox() : Box();
    const Affine place(touched ? touched->Object().World() : target.World());
    return {place(box.Center()), glm::abs(place(box.Max) - place(box.Min)) * 0.5f};
}

/// A square around the object, as wide as the longest side of its collider's bounds appears on the screen.
Spot OfWorldObject(const SceneObject& target) {
    const Handle<Collider> collider = target.GetBelow<Collider>(Inactive::Included);
    if (!collider) return {ToScreen(target.World().Position)};
    const Bounds bounds = collider->WorldBounds();
    const glm::vec3 half = bounds.Half();
    const int longest = half.x >= half.y && half.x >= half.z ? 0 : half.y >= half.z ? 1 : 2;
    glm::vec3 reach{0};
    reach[longest] = half[longest];
    const float length = glm::distance(ToScreen(bounds.Centre() - reach), ToScreen(bounds.Centre() + reach));
    return {ToScreen(bounds.Centre()), glm::vec2(length * 0.5f)};
}

}  // namespace

Spot Spot::Of(const SceneObject& target) {
    return target.GetAbove<UiRoot>() ? OfWidget(target) : OfWorldObject(target);
}

glm::vec2 Spot::Above(const SceneObject& target, float height) {
    return ToScreen(target.World().Position + glm::vec3(0, height, 0));
}

glm::vec2 ShareOfScreen(glm::vec2 units) {
    const Box screen = Ui::Get().Screen();
    return (units - screen.Min) / screen.Size();
}

}  // namespace kestrova::tutorial

#include "battle/soldiers/touchable_soldier.h"

#include "engine/input/gestures.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/ui/ui.h"

namespace kestrova::battle {

/// The distance between the finger's ray and the line from a soldier's feet to his head.
static float DistanceToBody(const Ray& ray, glm::vec3 feet) {
    const glm::vec3 aside = glm::normalize(glm::cross(ray.Direction, glm::vec3(0, 1, 0)));
    return std::abs(glm::dot(feet - ray.Origin, aside));
}

/// The distance between the finger's ray and the middle of a ring and the rifle that stands in it.
static float DistanceToRing(const Ray& ray, glm::vec3 ring) {
    constexpr glm::vec3 up(0, 0.2f, 0);
    return glm::length(glm::cross(ray.Direction, ring + up - ray.Origin));
}

TouchableSoldier& TouchableSoldier::FindMeant(const Pointer& pointer) {
    const Handle<Camera> camera = Camera::Main();
    if (!camera) return *this;
    const Ray ray = camera->RayThrough(Ui::Get().ToPixels(pointer.Position));
    TouchableSoldier* meant = this;
    std::optional<std::pair<Kind, float>> best;
    for (const RayHit& hit : Physics::CastAll(ray, Physics::Far, camera->Layers)) {
        const Handle<TouchableSoldier> each = hit.Collider->Object().Get<TouchableSoldier>();
        if (!each) continue;
        const glm::vec3 place = hit.Collider->Object().World().Position;
        const Kind kind = each->TouchedKind();
        const std::pair rank(kind,
                             kind == Kind::Soldier ? DistanceToBody(ray, place) : DistanceToRing(ray, place));
        if (best && *best <= rank) continue;
        best = rank;
        meant = each.Get();
    }
    return *meant;
}

void TouchableSoldier::Pressed(Pointer& pointer, bool isDown) {
    if (isDown) return FindMeant(pointer).OnTouched();
    // A finger at the edge of a soldier or ring trembles: it is lifted over the next one, which is no click.
    const Handle<SceneObject> over = pointer.Over;
    const bool isOverAnother = over && over != pointer.Pressed && over->Get<TouchableSoldier>();
    if (isOverAnother && !pointer.IsDragged && !Gestures::HasPinched(pointer.Finger)) Clicked(pointer);
}

void TouchableSoldier::Clicked(Pointer& pointer) { FindMeant(pointer).OnTapped(); }

}  // namespace kestrova::battle

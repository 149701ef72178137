#include "battle/soldiers/touchable_soldier.h"

#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/ui/ui.h"

namespace kestrova::battle {

TouchableSoldier& TouchableSoldier::FindMeant(const Pointer& pointer) {
    const Handle<Camera> camera = Camera::Main();
    if (!camera) return *this;
    const Ray ray = camera->RayThrough(Ui::Get().ToPixels(pointer.Position));
    const glm::vec3 aside = glm::normalize(glm::cross(ray.Direction, glm::vec3(0, 1, 0)));
    TouchableSoldier* meant = this;
    std::optional<std::pair<Kind, float>> best;
    for (const RayHit& hit : Physics::CastAll(ray, Physics::Far, camera->Layers)) {
        const SceneObject& object = hit.Collider->Object();
        const Handle<TouchableSoldier> each = object.Get<TouchableSoldier>();
        if (!each) continue;
        const float distance = std::abs(glm::dot(object.World().Position - ray.Origin, aside));
        const std::pair rank(each->TouchedKind(), distance);
        if (best && *best <= rank) continue;
        best = rank;
        meant = each.Get();
    }
    return *meant;
}

void TouchableSoldier::Pressed(Pointer& pointer, bool isDown) {
    if (isDown) FindMeant(pointer).OnTouched();
}

void TouchableSoldier::Clicked(Pointer& pointer) { FindMeant(pointer).OnTapped(); }

}  // namespace kestrova::battle

#include "engine/render/picking.h"

namespace kestrova {

constexpr float layerDistance = 500;

Handle<SceneObject> PickObject(glm::vec2 screen, std::optional<LayerMask> layers) {
    const Handle<Camera> camera = Camera::Main();
    if (!camera) return {};
    const Ray ray = camera->RayThrough(screen);
    const auto hit = layers ? Physics::Cast(ray, layerDistance, *layers) : Physics::Cast(ray);
    return hit ? Handle<SceneObject>(hit->Collider->Object()) : nullptr;
}

glm::vec3 ProjectPointTo(const Camera& source, const Camera& target, glm::vec3 point) {
    return target.ScreenToWorld(source.WorldToScreen(point));
}

}  // namespace kestrova

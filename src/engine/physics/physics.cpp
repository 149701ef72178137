#include "engine/physics/physics.h"

#include "engine/physics/physics_world.h"

namespace kestrova {

Physics::Physics() : motion_(Engine::Get().Motion.Connect([] { PhysicsWorld::Get().Step(); })) {}

std::optional<RayHit> Physics::Cast(const Ray& ray, float distance, LayerMask layers) {
    std::optional<RayHit> nearest;
    PhysicsWorld::Get().Cast(ray, distance, layers, [&](const RayHit& hit) {
        if (!nearest || hit.Distance < nearest->Distance) nearest = hit;
    });
    return nearest;
}

std::vector<RayHit> Physics::CastAll(const Ray& ray, float distance, LayerMask layers) {
    std::vector<RayHit> hits;
    PhysicsWorld::Get().Cast(ray, distance, layers, [&](const RayHit& hit) { hits.push_back(hit); });
    std::ranges::stable_sort(hits, {}, &RayHit::Distance);
    return hits;
}

}  // namespace kestrova

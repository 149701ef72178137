#pragma once

#include "engine/layers.h"
#include "engine/physics/collider.h"

namespace kestrova {

struct RayHit {
    Handle<Collider> Collider;
    glm::vec3 Point{0};
    glm::vec3 Normal{0};
    float Distance = 0;
};

/// Casts rays and moves rigid bodies. Create it after tweens and animation.
class Physics {
public:
    static constexpr float Far = 10'000;

    // Rays use the present poses of all objects. A ray that starts inside a collider doesn't hit it.
    /// The nearest hit, if there is one.
    static std::optional<RayHit> Cast(const Ray& ray, float distance = Far, LayerMask layers = {});
    /// All hits, the nearest first.
    static std::vector<RayHit> CastAll(const Ray& ray, float distance = Far, LayerMask layers = {});

    Physics();

private:
    Connection motion_;
};

}  // namespace kestrova

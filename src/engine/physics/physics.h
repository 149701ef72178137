#pragma once

#include "engine/physics/collider.h"

namespace kestrova {

struct RayHit {
    Handle<Collider> Collider;
    glm::vec3 Point{0};
    glm::vec3 Normal{0};
    float Distance = 0;
};

/// Rays, triggers and falling things. Make one after tweens and animation.
class Physics {
public:
    static constexpr float Far = 10'000;
    static constexpr glm::vec3 Gravity{0, -9.81f, 0};

    // Rays see every object where it stands at this moment. One that starts inside a collider does not meet it.
    /// The nearest one.
    static std::optional<RayHit> Cast(const Ray& ray, float distance = Far, LayerMask layers = {});
    /// All, the nearest first.
    static std::vector<RayHit> CastAll(const Ray& ray, float distance = Far, LayerMask layers = {});

    Physics();

private:
    Connection motion_;
};

}  // namespace kestrova

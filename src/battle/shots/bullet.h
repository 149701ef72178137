#pragma once

#include "engine/object_pool.h"
#include "engine/render/renderers.h"
#include "engine/templates/fields.h"
#include "foundation/enum.h"

#include <optional>

namespace kestrova::battle {

ENUM(FlightKind, Straight, Thrown, Wavy)

/// A projectile: a bullet, a rocket, a grenade or anything else that is fired or thrown.
class Bullet : public CacheObject {
    COMPONENT(Bullet, CacheObject)
    FIELD(FlightKind, Flight)
    FIELD(float, Spin)  // degrees per second

    Routine FlyTo(glm::vec3 target, float speed);
    Routine FlyOn(float seconds);  // continues in the same direction; thrown projectiles stay where they are

    /// From now on, scenery and the ground stop the projectile.
    void EnableSceneryCollision() { collidesWithScenery_ = true; }
    struct Impact {
        glm::vec3 Point, Normal;
    };
    const std::optional<Impact>& Struck() const { return struck_; }

    /// Hides all but the smoke. Returns the seconds until the smoke is gone.
    float Vanish();
    void OnRecycle() override;

private:
    Routine FlyStraight(glm::vec3 target, float speed);
    Routine FlyInArc(glm::vec3 target);
    Routine FlyInWaves(glm::vec3 target);
    bool MoveTo(glm::vec3 place);  // false if scenery has stopped the projectile

    glm::vec3 velocity_{0};
    bool collidesWithScenery_ = false;
    std::optional<Impact> struck_;
};

/// The trail of light behind a fast bullet.
class BulletTrail : public QuadRenderer {
    COMPONENT(BulletTrail, QuadRenderer)
    FIELD(float, Length, 1)
    FIELD(float, Width, 0.02f)

    void Enabled() override;
    void LateFrame() override;

private:
    glm::vec3 start_{0};  // where the flight began: the trail isn't longer than the distance from there
};

}  // namespace kestrova::battle

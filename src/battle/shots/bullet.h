#pragma once

#include "engine/object_pool.h"
#include "engine/render/renderers.h"
#include "engine/templates/fields.h"
#include "foundation/enum.h"

namespace kestrova::battle {

ENUM(FlightKind, Straight, Thrown, Wavy)

/// Something that was fired or thrown.
class Bullet : public CacheObject {
    COMPONENT(Bullet, CacheObject)
    FIELD(FlightKind, Flight)
    FIELD(float, Spin)  // degrees a second

    Routine FlyTo(glm::vec3 target, float speed);
    Routine FlyOn(float seconds);  // as it flew last

private:
    Routine FlyStraight(glm::vec3 target, float speed);
    Routine FlyInArc(glm::vec3 target);
    Routine FlyInWaves(glm::vec3 target);
    void Place(glm::vec3 place);

    glm::vec3 velocity_{0};
};

/// A streak of light behind a fast bullet.
class BulletTrail : public QuadRenderer {
    COMPONENT(BulletTrail, QuadRenderer)
    FIELD(float, Length, 1)
    FIELD(float, Width, 0.02f)

    void Enabled() override;
    void LateFrame() override;

private:
    glm::vec3 start_{0};  // the streak is no longer than the way
};

}  // namespace kestrova::battle

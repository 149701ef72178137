#pragma once

#include "engine/object_pool.h"
#include "engine/render/renderers.h"
#include "engine/templates/fields.h"
#include "foundation/enum.h"

#include <optional>

namespace kestrova::battle {

ENUM(FlightKind, Straight, Thrown, Wavy)

/// Something that was fired or thrown.
class Bullet : public CacheObject {
    COMPONENT(Bullet, CacheObject)
    FIELD(FlightKind, Flight)
    FIELD(float, Spin)  // degrees a second

    Routine FlyTo(glm::vec3 target, float speed);
    Routine FlyOn(float seconds);  // as it flew last; what was thrown stays where it lies

    /// From now on houses, crates and the ground end its flight.
    void MeetScenery() { meetsScenery_ = true; }
    struct Impact {
        glm::vec3 Point, Normal;
    };
    const std::optional<Impact>& Struck() const { return struck_; }

    /// Nothing but its smoke stays. Gives the seconds for which that is seen.
    float Vanish();
    void OnRecycle() override;

private:
    Routine FlyStraight(glm::vec3 target, float speed);
    Routine FlyInArc(glm::vec3 target);
    Routine FlyInWaves(glm::vec3 target);
    bool Place(glm::vec3 place);  // false: something was in the way

    glm::vec3 velocity_{0};
    bool meetsScenery_ = false;
    std::optional<Impact> struck_;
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

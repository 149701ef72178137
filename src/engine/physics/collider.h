#pragma once

#include "engine/bounds.h"
#include "engine/core.h"
#include "engine/layers.h"
#include "engine/physics/ray.h"

class btCollisionObject;
class btCollisionShape;

namespace kestrova {

/// A shape that rays, triggers and rigid bodies can hit while the component runs.
class Collider : public Component {
    COMPONENT(Collider, Component)
    /// A trigger doesn't stop rigid bodies, but reports the colliders that enter it. Rays still hit a trigger.
    FIELD(bool, IsTrigger)
    FIELD(LayerMask, Touches)  // for a trigger: the layers of the colliders that it reports

    Event<Collider&> Entered;  // for a trigger: raised once when a collider enters it

    Collider();
    ~Collider() override;

    virtual Bounds WorldBounds() const = 0;
    /// Call it after code has changed the size, IsTrigger or the object's layer.
    void Reshape();

    void Enabled() override;
    void Disabled() override;

protected:
    struct Intersection {
        float Distance;
        glm::vec3 Normal;
    };
    Transform Pose() const;  // world pose of the shape's centre

private:
    friend class PhysicsWorld;
    friend class RigidBody;

    virtual glm::vec3 Middle() const = 0;  // the shape's centre relative to the object
    virtual std::unique_ptr<btCollisionShape> MakeShape(glm::vec3 scale) const = 0;
    /// Where the ray enters the shape from outside; empty if it doesn't. The ray's direction must have length 1.
    virtual std::optional<Intersection> Intersect(const Ray& ray) const = 0;

    std::unique_ptr<btCollisionShape> shape_;
    std::unique_ptr<btCollisionObject> solid_;
    std::uint32_t version_ = 0;  // WorldVersion of the pose that physics uses
    glm::vec3 scale_{1};
    std::optional<glm::vec3> before_;  // for a trigger: its position in the last step
    std::vector<Handle<Collider>> visitors_;
};

class BoxCollider : public Collider {
    COMPONENT(BoxCollider, Collider)
    FIELD(glm::vec3, Centre, 0, 0, 0)
    FIELD(glm::vec3, Size, 1, 1, 1)

    Bounds WorldBounds() const override;

private:
    glm::vec3 Middle() const override { return Centre; }
    std::unique_ptr<btCollisionShape> MakeShape(glm::vec3 scale) const override;
    std::optional<Intersection> Intersect(const Ray& ray) const override;
};

/// A sphere. If the object is scaled unevenly, the largest factor applies.
class SphereCollider : public Collider {
    COMPONENT(SphereCollider, Collider)
    FIELD(glm::vec3, Centre, 0, 0, 0)
    FIELD(float, Radius, 0.5f)

    Bounds WorldBounds() const override;

private:
    glm::vec3 Middle() const override { return Centre; }
    std::unique_ptr<btCollisionShape> MakeShape(glm::vec3 scale) const override;
    std::optional<Intersection> Intersect(const Ray& ray) const override;
    float WorldRadius(glm::vec3 scale) const;
};

}  // namespace kestrova

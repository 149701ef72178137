#pragma once

#include "engine/bounds.h"
#include "engine/core.h"
#include "engine/physics/ray.h"

class btCollisionObject;
class btCollisionShape;

namespace kestrova {

/// A shape that rays and rigid bodies can hit while the component runs.
class Collider : public Component {
    COMPONENT(Collider, Component)

    Collider();
    ~Collider() override;

    virtual Bounds WorldBounds() const = 0;
    /// Call it after code has changed the size or the object's layer.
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

}  // namespace kestrova

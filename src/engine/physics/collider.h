#pragma once

#include "engine/bounds.h"
#include "engine/core.h"
#include "engine/layers.h"
#include "engine/physics/ray.h"

class btCollisionObject;
class btCollisionShape;

namespace kestrova {

/// A shape that rays, triggers and rigid bodies meet while the component runs.
class Collider : public Component {
    COMPONENT(Collider, Component)
    FIELD(bool, IsTrigger)     // notices visitors instead of stopping bodies; rays meet it all the same
    FIELD(LayerMask, Touches)  // of a trigger: the layers whose colliders it notices

    Event<Collider&> Entered;  // of a trigger: once per visit

    Collider();
    ~Collider() override;

    virtual Bounds WorldBounds() const = 0;
    /// Call after changing a size, or what it stops, in code.
    void Reshape();

    void Enabled() override;
    void Disabled() override;

protected:
    struct Meeting {
        float Distance;
        glm::vec3 Normal;
    };
    Transform Pose() const;  // of the shape's middle

private:
    friend class PhysicsWorld;
    friend class RigidBody;

    virtual glm::vec3 Middle() const = 0;  // from the object
    virtual std::unique_ptr<btCollisionShape> MakeShape(glm::vec3 scale) const = 0;
    /// Where a ray, whose direction has length 1, comes in from outside.
    virtual std::optional<Meeting> Meet(const Ray& ray) const = 0;

    std::unique_ptr<btCollisionShape> shape_;
    std::unique_ptr<btCollisionObject> solid_;
    std::uint32_t version_ = 0;  // of the pose that physics knows
    glm::vec3 scale_{1};
    std::optional<glm::vec3> before_;  // of a trigger: its place in the last step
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
    std::optional<Meeting> Meet(const Ray& ray) const override;
};

/// Stays round: of an uneven scale the largest part counts.
class SphereCollider : public Collider {
    COMPONENT(SphereCollider, Collider)
    FIELD(glm::vec3, Centre, 0, 0, 0)
    FIELD(float, Radius, 0.5f)

    Bounds WorldBounds() const override;

private:
    glm::vec3 Middle() const override { return Centre; }
    std::unique_ptr<btCollisionShape> MakeShape(glm::vec3 scale) const override;
    std::optional<Meeting> Meet(const Ray& ray) const override;
    float WorldRadius(glm::vec3 scale) const;
};

}  // namespace kestrova

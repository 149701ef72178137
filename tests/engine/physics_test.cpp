#include "core_fixture.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "scene/layers.h"

namespace kestrova {

namespace {

class PhysicsTest : public CoreTest {
protected:
    static Handle<SceneObject> Box(const char* name, glm::vec3 at, glm::vec3 size = glm::vec3(1),
                                   Layer layer = Layer::Default) {
        const auto object = CreateObject(name);
        object->SetPosition(at);
        object->Layer = static_cast<int>(layer);
        object->Add<BoxCollider>([&](BoxCollider& box) { box.Size = size; });
        return object;
    }
    static std::string Names(const Ray& ray, LayerMask layers = {}) {
        std::string names;
        for (const RayHit& hit : Physics::CastAll(ray, Physics::Far, layers))
            names += hit.Collider->Object().Name + ' ';
        return names;
    }
    void Frames(int count) {
        while (count-- > 0) Step(1 / 60.);
    }
    Physics Service;
};

TEST_F(PhysicsTest, RaysHitTheNearestObjectFirst) {
    Box("Soldier", {0, 0, 30}, glm::vec3(1), Layer::Defender);
    Box("Wall", {0, 0, 10});
    const glm::vec3 eye{0.2f, 0.1f, -5};
    EXPECT_EQ(Names({eye}), "Wall Soldier ");
    EXPECT_EQ(Names({eye}, LayerMask::FromNames("Attacker Defender")), "Soldier ");
    EXPECT_EQ(Names({{0.6f, 0, -5}}), "");
    const auto hit = Physics::Cast({eye, {0, 0, 7}});
    EXPECT_EQ(hit->Distance, 14.5f);
    EXPECT_EQ(hit->Point, glm::vec3(0.2f, 0.1f, 9.5f));
    EXPECT_EQ(hit->Normal, glm::vec3(0, 0, -1));
    EXPECT_FALSE(Physics::Cast({eye}, 14));
    EXPECT_EQ(Names({{0, 0, 10}}), "Soldier ") << "one that starts inside does not meet the wall";
}

TEST_F(PhysicsTest, RaysSeeChangesOfTheSameFrame) {
    const auto door = Box("Door", {0, 0, 10}, {4, 4, 0.2f});
    door->SetPosition({0, 0, 20});
    EXPECT_NEAR(Physics::Cast({{1, 0, 0}})->Distance, 19.9f, 1e-4);
    door->SetRotation(FromEuler({0, 90, 0}));
    EXPECT_FALSE(Physics::Cast({{1, 0, 0}}));
    EXPECT_TRUE(Physics::Cast({{0.05f, 0, 0}}));
    door->SetLocalScale({1, 1, 20});
    EXPECT_TRUE(Physics::Cast({{1, 0, 0}}));
    door->Get<Collider>()->SetEnabled(false);
    EXPECT_FALSE(Physics::Cast({}));
    door->Get<Collider>()->SetEnabled(true);
    EXPECT_TRUE(Physics::Cast({}));
    door->SetActive(false);
    EXPECT_FALSE(Physics::Cast({}));
}

TEST_F(PhysicsTest, BoundsContainATurnedBox) {
    const auto plank = Box("Plank", {1, 0, 0}, {4, 1, 2});
    plank->SetRotation(FromEuler({0, 90, 0}));
    const Bounds bounds = plank->Get<Collider>()->WorldBounds();
    EXPECT_NEAR(glm::distance(bounds.Half(), {1, 0.5f, 2}), 0, 1e-5);
    EXPECT_EQ(bounds.Centre(), glm::vec3(1, 0, 0));
}

TEST_F(PhysicsTest, LootFallsThroughSoldiersAndRestsOnTheGround) {
    Box("Ground", {0, -0.5f, 0}, {50, 1, 50});
    Box("Soldier", {0, 0.5f, 0}, glm::vec3(1), Layer::Defender);
    const auto loot = Box("Briefcase", {0, 2, 0}, {0.3f, 0.2f, 0.1f}, Layer::Loot);
    RigidBody& body = loot->Add<RigidBody>();
    body.SetVelocity({1, 2, 0});
    Frames(300);
    EXPECT_GT(loot->World().Position.x, 0.3f);
    EXPECT_GT(loot->World().Position.y, 0.03f);
    EXPECT_LT(loot->World().Position.y, 0.2f);
    EXPECT_LT(glm::length(body.Velocity()), 0.05f);
}

TEST_F(PhysicsTest, ABodyKeepsItsVelocityWhenItIsMoved) {
    const auto shard = Box("Shard", {0, 50, 0}, glm::vec3(0.1f), Layer::Loot);
    shard->Add<RigidBody>().SetVelocity({1, 0, 0});
    Frames(60);
    EXPECT_NEAR(glm::distance(shard->World().Position, {1, 45.1f, 0}), 0, 0.5);
    shard->SetPosition({0, 90, 0});
    Frames(60);
    EXPECT_NEAR(glm::distance(shard->World().Position, {1, 75.3f, 0}), 0, 0.5);
}

}  // namespace

}  // namespace kestrova

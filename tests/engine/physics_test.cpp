#include "core_fixture.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"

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

TEST_F(PhysicsTest, RaysHitSpheresExactlyAndBoundsContainTheirShapes) {
    const auto ball = CreateObject("Ball");
    const SphereCollider& sphere = ball->Add<SphereCollider>([](SphereCollider& added) {
        added.Centre = {0, 0, 5};
        added.Radius = 1;
    });
    EXPECT_NEAR(Physics::Cast({})->Distance, 4, 1e-5);
    EXPECT_NEAR(Physics::Cast({{0.6f, 0, 0}})->Distance, 4.2f, 1e-5);
    EXPECT_FALSE(Physics::Cast({{0.8f, 0.8f, 0}}));
    EXPECT_EQ(sphere.WorldBounds(), (Bounds{{-1, -1, 4}, {1, 1, 6}}));
    const auto plank = Box("Plank", {1, 0, 0}, {4, 1, 2});
    plank->SetRotation(FromEuler({0, 90, 0}));
    const Bounds bounds = plank->Get<Collider>()->WorldBounds();
    EXPECT_NEAR(glm::distance(bounds.Half(), {1, 0.5f, 2}), 0, 1e-5);
    EXPECT_EQ(bounds.Centre(), glm::vec3(1, 0, 0));
}

TEST_F(PhysicsTest, FastTriggerDoesNotSlipThroughAThinWall) {
    Box("Fence", {0, 0, 10}, {5, 5, 0.1f}, Layer::BulletCollision);
    Box("Soldier", {0, 0, 5}, glm::vec3(1), Layer::Defender);
    const auto bullet = CreateObject("Bullet");
    bullet->Add<SphereCollider>([](SphereCollider& sphere) {
        sphere.Radius = 0.05f;
        sphere.IsTrigger = true;
        sphere.Touches = LayerMask::FromNames("BulletCollision");
    });
    std::string met;
    const Connection entered =
        bullet->Get<Collider>()->Entered.Connect([&](Collider& other) { met += other.Object().Name; });
    for (int i = 0; i < 10; ++i) {
        Frames(1);
        bullet->SetPosition({0, 0, i * 5 - 2.f});
    }
    EXPECT_EQ(met, "Fence");
}

TEST_F(PhysicsTest, ATriggerFiresOncePerVisitAndMayDestroyTheVisitor) {
    const auto zone = Box("Zone", {0, 0, 0}, glm::vec3(4));
    zone->Get<Collider>()->IsTrigger = true;
    const auto cat = Box("Cat", {10, 0, 0});
    int visits = 0;
    const Connection entered = zone->Get<Collider>()->Entered.Connect([&](Collider& visitor) {
        if (++visits == 2) visitor.Object().Destroy();
    });
    const std::pair<float, int> way[] = {{10, 0}, {2.6f, 0}, {2.3f, 1}, {0, 1}, {8, 1}, {0, 2}};
    for (const auto& [x, expected] : way) {
        cat->SetPosition({x, 0, 0});
        Frames(1);
        EXPECT_EQ(visits, expected) << x;
    }
    EXPECT_FALSE(cat);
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

TEST_F(PhysicsTest, ABodyWithoutGravityKeepsItsVelocityWhenItIsMoved) {
    const auto shard = Box("Shard", {0, 5, 0}, glm::vec3(0.1f), Layer::Loot);
    RigidBody& body = shard->Add<RigidBody>([](RigidBody& added) { added.UsesGravity = false; });
    body.SetVelocity({1, 0, 0});
    Frames(60);
    EXPECT_NEAR(glm::distance(shard->World().Position, {1, 5, 0}), 0, 0.05);
    shard->SetPosition({0, 9, 0});
    Frames(60);
    EXPECT_NEAR(glm::distance(shard->World().Position, {1, 9, 0}), 0, 0.05);
}

TEST_F(PhysicsTest, AWeaponPushedAtItsEndTumbles) {
    const auto weapon = Box("Weapon", {0, 1, 0}, {0.1f, 0.1f, 0.6f});
    RigidBody& body = weapon->Add<RigidBody>([](RigidBody& added) {
        added.IsKinematic = true;
        added.Mass = 60;
    });
    const auto end = CreateObject("PointOfImpact", weapon);
    end->SetLocalPosition({0, 0, 0.2f});
    RigidBody& point = end->Add<RigidBody>();
    Frames(1);
    EXPECT_EQ(weapon->World().Position.y, 1);
    body.SetKinematic(false);
    point.Push({0, 20000, 0});
    Frames(10);
    EXPECT_GT(weapon->World().Position.y, 1.3f);
    EXPECT_GT(std::abs(weapon->World().Forward().y), 0.2f);
}

}  // namespace

}  // namespace kestrova

#include "scene/layers.h"
#include "tests/engine/core_fixture.h"

#include <glm/gtc/epsilon.hpp>

namespace kestrova {

using SceneObjectTest = CoreTest;

bool AreClose(glm::vec3 a, glm::vec3 b) { return glm::distance(a, b) < 1e-3f; }

TEST_F(SceneObjectTest, SetParentKeepsTheWorldPoseTheLocalPoseOrNothing) {
    const auto tank = CreateObject("Tank"), crew = CreateObject("Crew");
    tank->SetLocal({{1, 2, 3}, FromEuler({0, 90, 0}), glm::vec3(2)});
    crew->SetPosition({5, 0, 0});
    crew->SetParent(tank, Keep::World);
    EXPECT_TRUE(AreClose(crew->World().Position, {5, 0, 0}));
    crew->SetParent({}, Keep::Local);
    EXPECT_FALSE(AreClose(crew->World().Position, {5, 0, 0}));
    crew->SetParent(tank, Keep::Nothing);
    EXPECT_TRUE(AreClose(crew->World().Position, {1, 2, 3}));
    EXPECT_THROW(tank->SetParent(crew, Keep::World), InvalidOperationError);
}

TEST_F(SceneObjectTest, RefusesAParentThatIsGone) {
    const auto gone = CreateObject("Gone"), object = CreateObject("A");
    gone->Destroy();
    EXPECT_THROW(object->SetParent(gone, Keep::World), NullReferenceError);
    EXPECT_THROW(CreateObject("B", gone), NullReferenceError);
}

TEST_F(SceneObjectTest, KeepsItsWorldPoseUnderAParentScaledToZero) {
    const auto popup = CreateObject("Popup"), card = CreateObject("Card");
    popup->SetLocalScale({0, 0, 0});
    card->SetPosition({3, 0, 0});
    card->SetParent(popup, Keep::World);
    popup->SetLocalScale({1, 1, 1});
    EXPECT_TRUE(AreClose(card->World().Position, {3, 0, 0}));
    EXPECT_TRUE(AreClose(card->World().Scale, {1, 1, 1}));
}

TEST_F(SceneObjectTest, ItsWorldVersionChangesWhenAParentMoves) {
    const auto parent = CreateObject("A"), child = CreateObject("B", parent);
    const std::uint32_t before = child->WorldVersion();
    EXPECT_EQ(child->WorldVersion(), before);
    parent->SetLocalPosition({0, 1, 0});
    EXPECT_NE(child->WorldVersion(), before);
    EXPECT_TRUE(AreClose(child->World().Position, {0, 1, 0}));
}

TEST_F(SceneObjectTest, FindsParentsChildrenAndTags) {
    const auto body = CreateObject("Body"), head = CreateObject("Head", body),
               hat = CreateObject("Hat", head);
    CreateObject("Arm", body);
    EXPECT_TRUE(body->FindChild("Head/Hat") == hat);
    EXPECT_FALSE(body->FindChild("Head/Scarf"));
    EXPECT_EQ(body->FindChild("Arm")->SiblingIndex(), 1);
    Component& witness = head->Add<HookRecorder>();
    EXPECT_EQ(hat->GetAbove<HookRecorder>().Get(), &witness);
    EXPECT_EQ(body->GetBelow<Component>().Get(), &witness) << "by base class";
    head->SetActive(false);
    EXPECT_FALSE(body->GetBelow<HookRecorder>());
    EXPECT_EQ(body->GetAllBelow<HookRecorder>(Inactive::Included).size(), 1u);
    hat->Tag = "Loot";
    EXPECT_TRUE(Game.FindByTag("Loot").empty());
    head->SetActive(true);
    EXPECT_EQ(Game.FindByTag("Loot").size(), 1u);
}

TEST_F(SceneObjectTest, EulerAnglesConvertToRotationsAndBack) {
    EXPECT_TRUE(AreClose(FromEuler({0, 90, 0}) * glm::vec3(0, 0, 1), {1, 0, 0})) << "y turns right";
    EXPECT_TRUE(AreClose(FromEuler({90, 0, 0}) * glm::vec3(0, 0, 1), {0, -1, 0})) << "x nods";
    for (const glm::vec3 angle : {glm::vec3(10, 20, 30), glm::vec3(350, 270, 5), glm::vec3(89.5, 10, 20)})
        EXPECT_TRUE(AreClose(ToEuler(FromEuler(angle)), angle)) << angle.x;
    for (const glm::vec3 way : {glm::vec3(1, 2, 3), glm::vec3(0, 1, 0), glm::vec3(0, -1, 0)})
        EXPECT_TRUE(AreClose(LookAlong(way) * glm::vec3(0, 0, 1), glm::normalize(way))) << way.y;
}

TEST_F(SceneObjectTest, HearsCallsByName) {
    const auto door = CreateObject("Door");
    float opened = 0;
    door->Add<HookRecorder>().Listen(door->Called("Open"), [&](float share) { opened = share; });
    door->Called("Open").Raise({.Number = 0.5f});
    EXPECT_EQ(opened, 0.5f);
}

TEST(LayerMask, IsMadeOfLayerNames) {
    const LayerMask mask = LayerMask::FromNames("Attacker Defender");
    EXPECT_TRUE(mask.Has(int(Layer::Defender)));
    EXPECT_FALSE(mask.Has(int(Layer::Default)));
    EXPECT_THROW(LayerMask::FromNames("Atacker"), ArgumentError);
}

}  // namespace kestrova

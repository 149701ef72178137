#include "engine/object_pool.h"
#include "engine/templates/register_component.h"
#include "tests/engine/core_fixture.h"
#include "tests/temp_folder.h"

namespace kestrova {
namespace yard {

/// Records its hooks: c for created, i for instantiated, r for recycled.
class Spark : public CacheObject {
    COMPONENT(Spark, CacheObject)
    void OnCreate() override { Story += "c"; }
    void OnInstantiate() override { Story += "i"; }
    void OnRecycle() override { Story += "r"; }
    std::string Story;
};
REGISTER_COMPONENT(Spark)

}  // namespace yard

namespace {

using yard::Spark;

class PoolTest : public CoreTest {
protected:
    PoolTest() {
        Folder.Write("pool/spark.json", R"({"Spark": {}, "children": [{"name": "Tail"}]})");
        All.emplace(std::vector<std::string>{"pool"});
        Root->Layer = 4;
    }

    AssetsFolder Folder;
    std::optional<Templates> All;
    Handle<SceneObject> Root = CreateObject("Pool");
};

TEST_F(PoolTest, ThePoolReusesTheObjectThatWasReturnedFirst) {
    ObjectPool<Spark> pool({"spark"}, Root);
    const Handle<Spark> first = pool.GetObject(), second = pool.GetObject();
    EXPECT_EQ(first->Object().Layer, 4);
    EXPECT_EQ(first->Object().Child(0).Layer, 4);
    EXPECT_FALSE(first->Object().Parent());
    first->Object().Name = "Renamed";
    pool.PlaceToPool(first);
    pool.PlaceToPool(second);
    EXPECT_FALSE(second->Object().IsActive());
    EXPECT_EQ(pool.GetObject(), first);
    EXPECT_EQ(first->Object().Name, "spark");
    second->Object().Destroy();
    EXPECT_NE(pool.GetObject(), first) << "those that were destroyed meanwhile are passed over";
}

TEST_F(PoolTest, NamedPoolsCallTheHooksOfTheirObjects) {
    CacheObjectsPool pool(Root, {PoolItem{.CacheObject = {"spark"}, .PrewarmCount = 1}});
    const auto story = [](const Handle<CacheObject>& object) { return static_cast<Spark&>(*object).Story; };
    const Handle<CacheObject> made = pool.GetObject("spark"), more = pool.GetObject("spark");
    pool.PutObject(*made);
    pool.GetObject("spark");
    EXPECT_EQ(story(made), "ciri");
    EXPECT_EQ(story(more), "i") << "made on demand";
    EXPECT_THROW(pool.GetObject("smoke"), KeyNotFoundError);
    more->Object().Name = "smoke";
    EXPECT_THROW(pool.PutObject(*more), KeyNotFoundError);
}

TEST_F(PoolTest, ReturnedObjectsBecomeChildrenOfThePool) {
    auto& pool = Root->Add<GameObjectPool>([](GameObjectPool& each) { each.ObjectComponent = {"spark"}; });
    const Handle<SceneObject> list = CreateObject("List");
    list->Layer = 7;
    const Handle<SceneObject> row = pool.GetObject(list);
    EXPECT_EQ(row->Child(0).Layer, 7);
    pool.PlaceToPool(*row);
    EXPECT_EQ(Root->ChildCount(), 1);
    EXPECT_EQ(pool.GetObject(), row);
    EXPECT_EQ(row->Layer, 4);
}

TEST_F(PoolTest, PosesAreCopiedBetweenObjectsOfTheSameNames) {
    const Handle<SceneObject> from = CreateObject("Body"), to = CreateObject("Body");
    CreateObject("Arm", from)->SetPosition({1, 2, 3});
    const Handle<SceneObject> arm = CreateObject("Arm", to);
    CopyByNames(*from, *to);
    EXPECT_EQ(arm->World().Position, glm::vec3(1, 2, 3));
    to->Name = "Ghost";
    arm->SetPosition({0, 0, 0});
    CopyByNames(*from, *to);
    EXPECT_EQ(arm->World().Position, glm::vec3(0, 0, 0));
}

TEST_F(PoolTest, InterpolationEndsWithExactlyOne) {
    std::vector<float> steps;
    CreateObject("Host")->Add<Spark>().StartRoutine(
        Interpolate(0.1f, [&](float share) { steps.push_back(share); }));
    for (int i = 0; i < 5; ++i) Game.RunFrame(0.04);
    ASSERT_EQ(steps.size(), 4u);
    EXPECT_EQ(steps.back(), 1);
    EXPECT_TRUE(CheckIntersection({0, 0}, {2, 2}, {0, 2}, {2, 0}));
    EXPECT_FALSE(CheckIntersection({0, 0}, {2, 2}, {2, 2}, {3, 0}));
}

}  // namespace
}  // namespace kestrova

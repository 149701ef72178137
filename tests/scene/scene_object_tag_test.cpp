#include "scene/scene_object_tag.h"
#include "tests/engine/core_fixture.h"

namespace kestrova::scene {
namespace {

class Tags : public CoreTest {
protected:
    static Handle<SceneObject> Tagged(const char* name, bool isActive = true) {
        const Handle<SceneObject> object = CreateObject(name);
        object->SetActive(isActive);
        object->Add<SceneObjectTag>([](SceneObjectTag& tag) { tag.Tag = SceneObjectTagName::ShopButton; });
        return object;
    }
    static Handle<SceneObject> Found() { return SceneObjectTag::GetObject(SceneObjectTagName::ShopButton); }
};

TEST_F(Tags, FindTheFirstObjectAndTheNextWhenItIsGone) {
    const Handle<SceneObject> first = Tagged("First"), second = Tagged("Second");
    EXPECT_EQ(Found(), first);
    first->Destroy();
    EXPECT_EQ(Found(), second);
    Step();
    EXPECT_EQ(Found(), second);
}

TEST_F(Tags, FindInactiveObjectsAndLogMissingOnes) {
    EXPECT_FALSE(Found());
    EXPECT_NE(Log.at(0).find("Cannot find game object with tag: ShopButton"), std::string::npos);
    const Handle<SceneObject> sleeping = Tagged("Sleeping", false);
    EXPECT_EQ(Found(), sleeping);
}

}  // namespace
}  // namespace kestrova::scene

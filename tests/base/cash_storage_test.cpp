#include "tests/base/base_scene_fixture.h"

#include "base/rooms/cash_storage_view.h"
#include "engine/input/gestures.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/ui/world_mark.h"
#include "foundation/server_time.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/touch/tap_interactive_object.h"
#include "tests/engine/finger.h"

#include <gmock/gmock.h>

namespace kestrova::base {
namespace {

using testing::ElementsAre, testing::FloatEq;

class CashStorage : public BaseSceneTest {
protected:
    /// The storage at level 1 holds 2,400 cash and earns 100 an hour.
    void OpenAfter(double hours, int fighters = 1) {
        Open(fighters);
        Player->StrongBox.UpdateCollectTime(ServerTime::UtcNow() - TimeSpan::Hours(hours));
        Wait(6);
    }
    Handle<CashStorageView> Box() const { return Game.FindAll<CashStorageView>().at(0); }
    std::vector<std::string> ShownSteps() const {
        std::vector<std::string> steps;
        for (const SceneObject* stack : Box()->Stacks->Children())
            for (const SceneObject* step : stack->Children())
                if (step->IsActiveSelf()) steps.push_back(step->Name);
        return steps;
    }
    void Tap() const {
        auto& touch = *Box()->Object().Get<scene::TapInteractiveObject>();
        touch.Tap.Raise({touch, {}});
    }
};

TEST(CashStacks, EachStackIsFullBeforeTheNextOneBegins) {
    EXPECT_THAT(StackLevels(0.5, 3), ElementsAre(FloatEq(1), FloatEq(0.5f), FloatEq(0)));
    EXPECT_THAT(StackLevels(1, 2), ElementsAre(FloatEq(1), FloatEq(1)));
    EXPECT_EQ(StackHeightIndex(0, 4), 0u);
    EXPECT_EQ(StackHeightIndex(0.01f, 4), 1u);
    EXPECT_EQ(StackHeightIndex(0.5f, 4), 2u);
    EXPECT_EQ(StackHeightIndex(0.51f, 4), 3u);
}

TEST_F(CashStorage, CashPilesUpUntilTheStorageIsFull) {
    OpenAfter(12);
    EXPECT_THAT(ShownSteps(), ElementsAre("Step4", "Step2"));
    EXPECT_FALSE(Box()->Alarm->IsActiveSelf());
    Player->StrongBox.UpdateCollectTime(ServerTime::UtcNow() - TimeSpan::Days(5));
    Wait(6);
    EXPECT_THAT(ShownSteps(), ElementsAre("Step4", "Step4", "Step4"));
    EXPECT_TRUE(Box()->Alarm->IsActiveSelf());
}

/// One of the three soldiers stands right in front of the storage.
TEST_F(CashStorage, TheSignHangsAboveTheHeadsAndLevelMarksOfTheSquad) {
    OpenAfter(12, 3);
    float sign = 0, levels = 0;
    for (const auto& mark : Game.FindAll<WorldMark>()) {
        const float place = mark->Object().World().Position.y;
        if (const auto taps = mark->Object().GetBelow<Hitbox>()) sign = place - taps->Size.y / 2;
        else levels = std::max(levels, place + RectOf(mark->Object())->LocalBox().Max.y);
    }
    EXPECT_GT(levels, 0);
    EXPECT_GT(sign, levels);
}

/// The cash storage stands beside the table with the map.
TEST_F(CashStorage, ATapOnTheMapDoesNotCollectTheCash) {
    SingleFingerGestures taps;
    OpenAfter(10);
    const auto tapIt = [&] {
        const auto hit = Box()->Object().Get<BoxCollider>();
        const glm::vec3 top =
            Box()->Object().World().TransformPoint(hit->Centre + glm::vec3(0, hit->Size.y / 2, 0));
        Finger{Game}.Tap(glm::vec2(Camera::Main()->WorldToScreen(top)));
        Wait(0.5);
        return !Player->StrongBox.HasMoney();
    };
    auto& cameras = *scene::MilitaryBaseCameraManager::Instance();
    cameras.NavigateTo(scene::MilitaryBaseCameraAnchorId::Map);
    Wait(4);
    EXPECT_FALSE(tapIt());
    cameras.NavigateTo(scene::MilitaryBaseCameraAnchorId::CommandCenter);
    Wait(4);
    EXPECT_TRUE(tapIt());
}

TEST_F(CashStorage, ATapCollectsTheCashWithOneRequest) {
    OpenAfter(10);
    const int before = Player->Resources.Money().Virtual;
    const auto requests = Http.Requests.size();
    Tap();
    EXPECT_EQ(Player->Resources.Money().Virtual, before + 1000);
    EXPECT_THAT(ShownSteps(), ElementsAre());
    Tap();  // one unit of cash is too little to collect
    Settle();
    EXPECT_EQ(Http.Requests.size(), requests + 1);
    EXPECT_EQ(Player->Resources.Money().Virtual, before + 1000);
}

}  // namespace
}  // namespace kestrova::base

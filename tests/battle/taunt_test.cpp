#include "battle/taunt/taunt.h"

#include "engine/animation/animation.h"
#include "engine/physics/physics.h"
#include "engine/render/rendering.h"
#include "foundation/text_utils.h"
#include "platform/platform.h"
#include "tests/engine/ui_fixture.h"
#include "tests/temp_folder.h"

#include <gmock/gmock.h>

namespace kestrova::battle {
namespace {

/// Each taunt in a scene of its own, as an artist previews it.
struct TauntsTest : UiTest, testing::WithParamInterface<TauntName> {
    TauntsTest() {
        EngineLog::SetCapture([](std::string_view message, std::string_view trace, LogKind kind) {
            if (kind != LogKind::Log) Log.push_back(std::string(message) + " | " + std::string(trace));
        });
    }

    TempFolder Folder;
    Platform ThisPlatform{Folder.Path};
    Animation Figures;
    Physics World;
    Rendering Picture;
};

TEST_P(TauntsTest, TheTauntEndsOnceAndUsesAllItsCameraSpotsInOrder) {
    constexpr float step = 0.05f, timeout = 20;
    Game.LoadScene("taunt_" + ToLower(EnumName(GetParam())));
    Step(0);
    const Handle<Taunt> taunt = Game.Find<Taunt>();
    ASSERT_TRUE(taunt) << testing::PrintToString(Log);
    auto& camera = *taunt->Object().Get<TauntCameraController>();
    int ends = 0;
    std::vector<int> spots{0};
    const Connection end = taunt->Finished.Connect([&] { ++ends; });
    const Connection cut = camera.NextCameraShot.Connect([&](int spot) {
        if (spot > 0) spots.push_back(spot);
    });
    for (float time = 0; ends == 0 && time < timeout; time += step) Step(step);
    Step(step);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(spots.size(), camera.CameraSpots.size());
    EXPECT_TRUE(std::ranges::is_sorted(spots));
    EXPECT_THAT(Log, testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(All, TauntsTest, testing::ValuesIn(EnumValues<TauntName>()),
                         [](const auto& info) { return EnumName(info.param); });

}  // namespace
}  // namespace kestrova::battle

#include "scene/ambience/ambient_effects.h"

#include "engine/render/camera.h"
#include "engine/tween/tween.h"
#include "tests/engine/core_fixture.h"

#include <numbers>

namespace kestrova::scene {
namespace {

struct AmbientEffectsTest : CoreTest {
    void Wait(double seconds) {
        for (double time = 0; time < seconds - 0.001; time += 0.05) Step(0.05);
    }
    TweenStep Tweens;
};

TEST_F(AmbientEffectsTest, ChristmasLightsFadeInOneAfterTheOther) {
    const Handle<SceneObject> garland = CreateObject("Garland");
    auto& lights = garland->Add<ChristmasLightsController>().Lights;
    for (int i = 0; i < 3; ++i) lights.push_back(std::make_shared<Material>("Unlit"));
    const auto alpha = [&](std::size_t i) { return lights[i]->Get<glm::vec4>("_TintColor").a; };
    EXPECT_FALSE(garland->IsActive());  // no Christmas light is shown in March
    garland->SetActive(true);
    Wait(1.5);
    EXPECT_NEAR(alpha(0), 0.5, 0.1);
    EXPECT_NEAR(alpha(1), 0.5, 0.1);
    EXPECT_EQ(alpha(2), 0);
    Wait(1);
    EXPECT_EQ(alpha(0), 0);
    EXPECT_NEAR(alpha(2), 0.5, 0.1);
}

TEST_F(AmbientEffectsTest, WavesMoveEvenlyEvenAfterAWeekOfPlaying) {
    constexpr float turn = 2 * std::numbers::pi_v<float>;
    const Handle<SceneObject> water = CreateObject("Water");
    const auto material = std::make_shared<Material>("Water");
    water->Add<MeshRenderer>().Materials = {material};
    water->Add<WaveScroller>().WaveScale = {1, 1, 0.4f, 0.45f};
    // As the shader computes it.
    const auto place = [&] { return 2.3f * material->Get<glm::vec4>("_WaveOffset").z; };
    Game.Clock.Now = TimeSpan::Days(7).TotalSeconds();
    Step();
    for (int i = 0; i < 5'000; ++i) {
        const float before = place();
        Step();
        ASSERT_NEAR(std::remainder(place() - before, turn), 2.3f * turn * 0.1f / 20 * 0.4f, 1e-3f) << i;
    }
}

TEST_F(AmbientEffectsTest, ALandmarkShowsItsSmallModelWhenSeenFromAbove) {
    const Handle<SceneObject> eye = CreateObject("Eye");
    eye->Tag = "MainCamera";
    eye->Add<Camera>();
    const Handle<Landmark> landmark = CreateObject("Landmark")->Add<Landmark>();
    landmark->FromAbove = CreateObject("Small");
    landmark->FromGround = CreateObject("Large");
    for (const float angle : {24.f, 4.f, 20.f}) {
        eye->SetRotation(FromEuler({angle, 0, 0}));
        Step(0.05);
        EXPECT_EQ(landmark->FromAbove->IsActive(), angle > 10) << angle;
        EXPECT_EQ(landmark->FromGround->IsActive(), angle < 10) << angle;
    }
}

}  // namespace
}  // namespace kestrova::scene

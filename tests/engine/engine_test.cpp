#include "tests/engine/core_fixture.h"

namespace kestrova {

using EngineTest = CoreTest;

void Note(std::string what) { CoreTest::Journal.push_back(std::move(what)); }

TEST_F(EngineTest, RunsTheStepsOfAFrameInTheirOrder) {
    HookRecorder& witness = CreateObject("A")->Add<HookRecorder>();
    Connection hears = Game.Input.Connect([] { Note("Input"); });
    hears += Game.Motion.Connect([] { Note("Motion"); });
    hears += Game.Draw.Connect([] { Note("Draw"); });
    witness.StartRoutine([]() -> Routine {
        co_await NextFrame();
        Note("routine");
        co_await EndOfFrame();
        Note("end of frame");
    });
    TakeJournal();
    Step();
    EXPECT_EQ(TakeJournal(), (Lines{"A FirstFrame", "Input", "A Frame", "routine", "Motion", "A LateFrame",
                                    "Draw", "end of frame"}));
}

TEST_F(EngineTest, AFailingServiceIsLoggedAndTheFrameContinues) {
    const Connection fails = Game.Input.Connect([] { throw InvalidOperationError("No fingers"); });
    CreateObject("A")->Add<HookRecorder>();
    Step();
    EXPECT_EQ(Log, Lines{"No fingers | Input"});
    EXPECT_EQ(TakeJournal().back(), "A LateFrame");
}

TEST_F(EngineTest, ALongFrameIsLimitedAndScaledByTheGamesSpeed) {
    Game.Clock.LongestFrame = 0.1f;
    Game.Clock.Scale = 2;
    Step(5);
    EXPECT_FLOAT_EQ(Game.Clock.Delta, 0.2f);
    EXPECT_NEAR(Game.Clock.Now, 0.2, 1e-6);
    EXPECT_EQ(Game.Clock.RealNow, 5);
    EXPECT_NEAR(Game.Clock.SeenNow, 0.1, 1e-6);
}

TEST_F(EngineTest, FindPrefersObjectsOfTheSceneToPersistentOnes) {
    const auto kept = CreateObject("Kept"), inScene = CreateObject("InScene");
    const Handle<HookRecorder> first = kept->Add<HookRecorder>(), second = inScene->Add<HookRecorder>();
    kept->KeepAcrossScenes();
    EXPECT_EQ(Game.Find<HookRecorder>(), second);
    inScene->SetActive(false);
    EXPECT_EQ(Game.Find<HookRecorder>(), first);
    EXPECT_EQ(Game.FindAll<HookRecorder>(Inactive::Included), (std::vector{second, first}));
}

TEST_F(EngineTest, DestroyAfterCountsGameTime) {
    const auto smoke = CreateObject("Smoke");
    smoke->DestroyAfter(0.25);
    Game.Clock.Scale = 0;
    for (int i = 0; i < 5; ++i) Step();
    EXPECT_TRUE(smoke);
    Game.Clock.Scale = 1;
    for (int i = 0; i < 2; ++i) Step();
    EXPECT_TRUE(smoke);
    Step();
    EXPECT_FALSE(smoke);
}

TEST(EngineEnd, DestroysTheSceneBeforePersistentObjects) {
    Connection hears;
    {
        Engine game;
        CreateObject("Kept")->Add<HookRecorder>().Object().KeepAcrossScenes();
        CreateObject("InScene")->Add<HookRecorder>();
        hears = game.Quitting.Connect([] {
            CoreTest::Journal.clear();
            Note("Quitting");
        });
    }
    EXPECT_EQ(
        std::exchange(CoreTest::Journal, {}),
        (Lines{"Quitting", "InScene Disabled", "InScene Destroyed", "Kept Disabled", "Kept Destroyed"}));
}

}  // namespace kestrova

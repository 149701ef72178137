#include "core_fixture.h"
#include "engine/tween/tween.h"

namespace kestrova {

namespace {

class TweenTest : public CoreTest {
protected:
    void Frames(int count, double seconds = 0.1) {
        while (count-- > 0) Step(seconds);
    }
    auto Note(std::string what) {
        return [this, what] { Heard += what + ' '; };
    }
    float X() const { return Crate->World().Position.x; }

    TweenStep Tweening;
    Handle<SceneObject> Crate = CreateObject("Crate");
    std::string Heard;
};

TEST_F(TweenTest, NeverEndsInsideTheStartingCall) {
    Tweens::Move(*Crate, {1, 0, 0}, {.Done = Note("done")});
    EXPECT_EQ(Heard, "");
    Frames(1);
    EXPECT_EQ(Heard, "done ");
    EXPECT_EQ(X(), 1);
}

TEST_F(TweenTest, ATweenStartedLateInAFrameShowsItsFirstValueInThatFrame) {
    const Handle<SceneObject> glow = CreateObject("Glow");
    float alpha = 1;
    const auto swell = [&] { Tweens::Vary(*glow, 0, 1, [&](float share) { alpha = share; }, {.Time = 1}); };
    Tweens::Move(*glow, {1, 0, 0}, {.Time = 0.1f, .Done = swell});
    Step();
    EXPECT_EQ(alpha, 0);
}

TEST_F(TweenTest, StartsAfterItsDelayAndEndsExactly) {
    Tweens::Move(
        *Crate, {6, 0, 0},
        {.Speed = 3, .Delay = 0.45f, .Ease = Ease::Linear, .Started = Note("start"), .Done = Note("done")});
    Frames(4);
    EXPECT_EQ(Heard, "");
    Frames(10);
    EXPECT_NEAR(X(), 2.85f, 1e-3);
    EXPECT_EQ(Heard, "start ");
    Frames(11);
    EXPECT_EQ(Heard, "start done ");
    EXPECT_EQ(X(), 6);
}

TEST_F(TweenTest, ReplacesARunningTweenOfTheSameNameAndKind) {
    Tweens::Move(*Crate, {9, 0, 0}, {.Name = "Fly", .Time = 1, .Done = Note("first")});
    Tweens::Turn(*Crate, FromEuler({0, 90, 0}), {.Name = "Fly", .Time = 1, .Done = Note("turn")});
    Tweens::MoveAlong(*Crate, Path({{0, 0, 0}, {1, 0, 0}}),
                      {.Name = "Fly", .Time = 1, .Done = Note("second")});
    for (const char* each : {"a", "b"}) Tweens::Vary(*Crate, 0, 1, [](float) {}, {.Done = Note(each)});
    Frames(12);
    EXPECT_EQ(Heard, "a b turn second ");
    EXPECT_EQ(X(), 1);
}

TEST_F(TweenTest, AStoppedMoveStaysWhereItIsButAStoppedOrHiddenShakeReturns) {
    Tweens::Move(*Crate, {1, 0, 0},
                 {.Name = "MoveTo", .Time = 1, .Ease = Ease::Linear, .Done = Note("done")});
    Frames(5);
    Tweens::Stop(*Crate, "MoveTo");
    Frames(1);
    EXPECT_NEAR(X(), 0.5f, 1e-4);
    for (const bool isHidden : {false, true}) {
        Tweens::Shake(*Crate, {0.1f, 0, 0}, {.Name = "Quake", .Time = 1});
        Frames(3);
        EXPECT_GT(std::abs(X() - 0.5f), 1e-3);
        if (isHidden) Crate->SetActive(false);
        else Tweens::Stop(*Crate);
        EXPECT_NEAR(X(), 0.5f, 1e-4);
        EXPECT_FALSE(Tweens::IsRunning(*Crate, "Quake"));
    }
    EXPECT_EQ(Heard, "");
}

TEST_F(TweenTest, EndsWithoutCallingDoneWhenItsObjectIsDeactivatedOrDestroyed) {
    Tweens::Move(*Crate, {1, 0, 0}, {.Time = 0.3f, .Done = Note("done")});
    Crate->SetActive(false);
    Tweens::Move(*Crate, {1, 0, 0}, {.Name = "Late"});
    EXPECT_EQ(Log, Lines{"A tween \"Late\" cannot start on the inactive object /Crate"});
    Crate->SetActive(true);
    Frames(5);
    EXPECT_EQ(X(), 0);
    Tweens::Vary(*Crate, 0, 1, [&](float) { Crate->Destroy(); },
                 {.Time = 1, .Step = Note("step"), .Done = Note("done")});
    Frames(20);
    EXPECT_EQ(Heard, "");
}

TEST_F(TweenTest, RealTimeIgnoresTheGamesPace) {
    Game.Clock.Scale = 0;
    Frames(1);
    Tweens::Vary(*Crate, 0, 1, [](float) {}, {.Time = 0.35f, .IsRealTime = true, .Done = Note("real")});
    Tweens::Vary(*Crate, 0, 1, [](float) {}, {.Time = 0.35f, .Done = Note("game")});
    Frames(6);
    EXPECT_EQ(Heard, "real ");
}

TEST_F(TweenTest, DoneMayStartTheNextTweenAndAFailingTweenEndsAlone) {
    int hops = 0;
    std::function<void()> hop = [&] {
        if (++hops < 3) Tweens::Move(*Crate, {hops, 0, 0}, {.Name = "Hop", .Done = hop});
    };
    hop();
    Tweens::Vary(*Crate, 0, 1, [](float) { throw InvalidOperationError("Stuck."); },
                 {.Name = "Lift", .Time = 1});
    Frames(1);
    EXPECT_EQ(hops, 2);
    Frames(3);
    EXPECT_EQ(hops, 3);
    EXPECT_EQ(Log, Lines{"Stuck. | tween Lift of /Crate"});
}

TEST_F(TweenTest, FollowsAPathAndFacesIt) {
    Tweens::MoveAlong(*Crate, Path({{0, 0, 0}, {2, 0, 0}, {2, 0, 2}}),
                      {.Time = 1, .Ease = Ease::Linear, .FacesPath = true});
    Frames(1);
    EXPECT_GT(Crate->World().Forward().x, 0.9f);
    Frames(10);
    EXPECT_GT(Crate->World().Forward().z, 0.9f);
    EXPECT_NEAR(glm::distance(Crate->World().Position, {2, 0, 2}), 0, 1e-5);
}

TEST(PathTest, AtCountsSegmentsAndAlongCountsDistance) {
    const Path straight({{0, 0, 0}, {6, 0, 0}});
    EXPECT_NEAR(straight.Length(), 6, 1e-4);
    EXPECT_NEAR(straight.At(0.25f).x, 1.5f, 1e-4);
    const Path uneven({{0, 0, 0}, {1, 0, 0}, {4, 0, 0}});
    EXPECT_NEAR(uneven.At(0.5f).x, 1, 1e-4) << "half of the segments";
    EXPECT_NEAR(uneven.Along(0.5f).x, 2, 0.02f) << "half of the way";
    EXPECT_EQ(Path({{2, 0, 0}}).Length(), 0);
    EXPECT_THROW(Path({}), ArgumentError);
}

TEST(EaseTest, CurvesAreExactAtTheEndsAndWithoutJumps) {
    for (int ease = 0; ease <= static_cast<int>(Ease::InOutBounce); ++ease) {
        EXPECT_EQ(Eased(Ease(ease), 0), 0);
        EXPECT_EQ(Eased(Ease(ease), 1), 1);
        for (float time = 0; time < 1; time += 0.001f)
            EXPECT_NEAR(Eased(Ease(ease), time), Eased(Ease(ease), time + 0.001f), 0.02f)
                << ease << " at " << time;
    }
    EXPECT_NEAR(Eased(Ease::InOutSine, 0.5f), 0.5f, 1e-5);
    EXPECT_NEAR(Eased(Ease::OutQuad, 0.5f), 0.75f, 1e-5);
    EXPECT_NEAR(Eased(Ease::OutBounce, 4 / 11.f), 1, 1e-4);
}

}  // namespace

}  // namespace kestrova

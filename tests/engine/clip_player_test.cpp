#include "core_fixture.h"
#include "engine/animation/animation.h"
#include "engine/animation/clip_player.h"

namespace kestrova {

namespace {

class ClipPlayerTest : public CoreTest {
protected:
    ClipPlayerTest() {
        Lid->SetLocalPosition({0, 0.5f, -0.3f});
        Player = Chest->Add<ClipPlayer>([](ClipPlayer& player) {
            player.File = "chest";
            player.DefaultClip = "Open";
        });
        Hears += Chest->Called("Damage").Connect([this] { Heard += "damage "; });
        Hears += Chest->Called("HideCracks").Connect([this] { Heard += "hide "; });
        Hears += Glow->Called("SetAlpha").Connect([this](float alpha) { Glowing = alpha; });
    }
    void Frames(int count) {
        while (count-- > 0) Step(0.02);
    }
    float Angle() const { return glm::degrees(glm::angle(Lid->Local().Rotation)); }

    Animation Motion;
    Handle<SceneObject> Chest = CreateObject("Chest"), Lid = CreateObject("Lid", Chest),
                        Glow = CreateObject("Glow", Chest);
    Handle<ClipPlayer> Player;
    std::string Heard;
    float Glowing = -1;
    Connection Hears;
};

TEST_F(ClipPlayerTest, PlaysOnceAndStaysAtTheEnd) {
    Player->Play();
    Frames(20);
    Player->Play("Open");  // the running clip continues
    Frames(14);
    EXPECT_TRUE(Player->IsPlaying("Open"));
    Frames(3);
    EXPECT_FALSE(Player->IsPlaying());
    EXPECT_NEAR(Angle(), 105, 0.01);
    EXPECT_EQ(Lid->Local().Position, glm::vec3(0, 0.5f, -0.3f)) << "what no clip moves belongs to others";
    EXPECT_EQ(Heard, "damage hide ");
    EXPECT_EQ(Glowing, 1);
}

TEST_F(ClipPlayerTest, SampleShowsAMomentOfAClipWithoutPlayingIt) {
    Player->Sample("Open", 1);
    EXPECT_NEAR(Angle(), 105, 0.01);
    EXPECT_EQ(Glowing, 1);
    Player->Sample("Open", 0);
    EXPECT_NEAR(Angle(), 0, 0.01);
    Frames(5);
    EXPECT_EQ(Heard, "");
}

TEST_F(ClipPlayerTest, WithSpeedZeroTheClipShowsTheTimeThatCodeSets) {
    Player->State("Open").Speed = 0;
    Player->Play("Open");
    Player->State("Open").Time = 0.55f;
    Frames(3);
    EXPECT_NEAR(Angle(), 115, 0.5);
    EXPECT_TRUE(Player->IsPlaying());
}

TEST_F(ClipPlayerTest, LoopTurnsEvenlyAcrossItsSeam) {
    Player->Play("Spin");
    Frames(10);
    for (int i = 0; i < 200; ++i) {
        const glm::quat before = Lid->Local().Rotation;
        Frames(1);
        const float step = glm::degrees(glm::angle(glm::conjugate(before) * Lid->Local().Rotation));
        EXPECT_NEAR(std::min(step, 360 - step), 4.8, 0.5) << i;
    }
}

TEST_F(ClipPlayerTest, ACrossFadeStartsFromTheCurrentPose) {
    Player->Sample("Open", 1);
    Player->CrossFade("Open", 0.4f);
    Frames(1);
    EXPECT_GT(Angle(), 90);
    Frames(60);
    EXPECT_NEAR(Angle(), 105, 0.01);
}

TEST_F(ClipPlayerTest, UnknownClipsAreLoggedAndChangeNothing) {
    Player->Play("Open");
    Player->Play("Opne");
    EXPECT_TRUE(Player->IsPlaying("Open"));
    EXPECT_EQ(Log, Lines{"No clip \"Opne\" in chest for /Chest"});
    EXPECT_THROW(Player->State("Opne"), ArgumentError);
}

}  // namespace

}  // namespace kestrova

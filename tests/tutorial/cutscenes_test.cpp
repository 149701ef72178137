#include "engine/animation/animation.h"
#include "engine/audio/audio.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/rendering.h"
#include "platform/platform.h"
#include "tests/engine/ui_fixture.h"
#include "tests/temp_folder.h"
#include "tests/ui/layout_faults.h"
#include "tutorial/story/composite_cutscene_parts_manager.h"
#include "tutorial/story/cutscene_sound_trigger.h"
#include "ui/text/loc.h"

#include <gmock/gmock.h>

namespace kestrova::tutorial {
namespace {

/// Each cutscene alone, with substitutes for the player's soldiers.
class CutscenesTest : public UiTest, public testing::WithParamInterface<const char*> {
protected:
    CutscenesTest() {
        EngineLog::SetCapture([](std::string_view message, std::string_view trace, LogKind kind) {
            if (kind != LogKind::Log) Log.push_back(std::string(message) + " | " + std::string(trace));
        });
    }
    ~CutscenesTest() override { ui::Loc::SetLanguage("en"); }

    static CompositeCutscenePartsManager& Story() { return *CompositeCutscenePartsManager::Instance(); }

    TempFolder Folder;
    Platform ThisPlatform{Folder.Path};
    Animation Figures;
    Physics World;
    Rendering Picture;
};

TEST_P(CutscenesTest, PlaysToItsEndInEveryLanguage) {
    constexpr float step = 0.1f;
    for (const std::string language : ui::Loc::Languages) {
        ui::Loc::SetLanguage(language);
        Game.LoadScene(GetParam());
        Step(0);  // loads the scene
        Step(0);  // starts the cutscene
        const float length = Cutscene::Of(GetParam()).Length();
        float time = 0;
        for (; !Story().IsOver() && time < length + 1; time += step) {
            ASSERT_TRUE(Camera::Main()) << "nothing to see at " << time;
            Step(step);
            const LayoutFaults faults(Story().Presenter->Object());
            EXPECT_THAT(faults.Lines, testing::IsEmpty()) << language << " at " << time;
        }
        EXPECT_NEAR(time, length, 2 * step) << "ends with its last line";
        EXPECT_NEAR(Story().Time(), length, 2 * step) << "and with its last picture";
        EXPECT_EQ(Story().Presenter->Dark->Alpha, 1);
        EXPECT_THAT(Log, testing::IsEmpty());
    }
}

/// An actor who takes his place for the next shot before the cut is seen to jump.
TEST_P(CutscenesTest, NoActorJumpsShortlyBeforeACut) {
    constexpr float shortly = 0.4f, step = 1 / 60.f;
    Game.LoadScene(GetParam());
    Step(0);
    std::vector<float> cuts;
    std::vector<Connection> links;
    for (const auto& part : Story().CutsceneParts)
        links.push_back(part->SwitchPivot.Connect([&](int) { cuts.push_back(Story().Time()); }));
    const Cutscene cutscene = Cutscene::Of(GetParam());
    for (float time = 0; time < cutscene.Length(); time += step) Step(step);
    EXPECT_GT(cuts.size(), 2u);
    for (const scene::StageCue& cue : cutscene.Cues)
        for (const float cut : cuts)
            if ((!cue.Goes.empty() && cue.In <= 0) || !cue.Joins.empty())
                EXPECT_FALSE(cue.At > cut - shortly && cue.At < cut - 2 * step)
                    << cue.Who << " at " << cue.At;
}

/// The loud first note of the music would be heard until the next scene.
TEST_P(CutscenesTest, TheMusicDoesNotBeginAgainAtTheEnd) {
    Game.LoadScene(GetParam());
    Step(0);
    const std::string name = EnumName(Game.Find<CutsceneSoundTrigger>(Inactive::Included)->SoundToTrigger);
    const SoundGroup music = LoadAudio().Sounds.at(name);
    const float length = Cutscene::Of(GetParam()).Length();
    EXPECT_GT(std::fmod(length, music.Loop), 2);
    EXPECT_EQ(float(music.Times), std::ceil(length / music.Loop)) << "the pictures may be late";
}

INSTANTIATE_TEST_SUITE_P(All, CutscenesTest,
                         testing::Values("CutsceneOpening", "Cutscene2", "CutsceneCommandoReturn",
                                         "CutsceneSpyResque", "CutsceneHypnosysPt1", "CutsceneHypnosysPt2",
                                         "CutsceneFinal", "CutsceneRavoltReveal"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
}  // namespace kestrova::tutorial

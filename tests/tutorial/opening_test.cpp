#include "battle/screens/battle_setup_screen.h"
#include "battle/screens/battle_visualization_screen.h"
#include "scene/scene_loading_controller.h"
#include "startup/game_opening.h"
#include "tests/startup/startup_fixture.h"
#include "tests/temp_folder.h"
#include "tutorial/tutorial_screen.h"
#include "ui/screens/menu_screens_controller.h"

#include <gmock/gmock.h>

namespace kestrova::tutorial {
namespace {

/// A player who starts the game for the first time and does what the tutorial's hand shows.
class OpeningEndToEnd : public startup::StartupTest {
protected:
    OpeningEndToEnd() { Services->ShowGameOpening = &startup::ShowGameOpening; }

    void DoAsShown() {
        const TutorialScreen& screen = *TutorialScreen::Instance();
        if (screen.IsInputBlocked()) Hand.Tap(ToWindowPixels({0, 0}));
        else if (const auto shown = screen.Hand->DueGesture()) Hand.Tap(ToWindowPixels(shown->To));
    }
    bool PlaysTo(SceneName scene) {
        for (int i = 0; i < 20; ++i)  // two battles take long
            if (RunsUntil([&] {
                    DoAsShown();
                    return Game.SceneName() == EnumName(scene) && !ui::LoadingScreen::Instance()->IsVisible();
                }))
                return true;
        return false;
    }
};

TEST_F(OpeningEndToEnd, ANewPlayerWinsTwoWavesBeforeTheRegistration) {
    Open();
    ASSERT_TRUE(PlaysTo(SceneName::MultiwaveDesert));
    EXPECT_THAT(Http->RequestLog, testing::ElementsAre(Discovery, Login));
    ASSERT_TRUE(PlaysTo(SceneName::MilitaryBase));
    EXPECT_THAT(Http->RequestLog, testing::ElementsAre(Discovery, Login, Registration));
}

TEST_F(OpeningEndToEnd, ALongPauseDoesNotBeginItAnew) {
    ManualClock clock(UtcNow());
    Open();
    ASSERT_TRUE(PlaysTo(SceneName::MultiwaveDesert));
    Game.FocusChanged.Raise(false);
    clock.Now = clock.Now + TimeSpan::Minutes(10);
    Game.FocusChanged.Raise(true);
    ASSERT_TRUE(PlaysTo(SceneName::MilitaryBase));
    EXPECT_THAT(Http->RequestLog, testing::ElementsAre(Discovery, Login, Registration));
}

TEST_F(OpeningEndToEnd, FightingBeforeTheTutorialSaysSoDoesNotLeaveThePlayerInTheBattle) {
    Open();
    ASSERT_TRUE(RunsUntil([] { return ui::MenuScreensController::IsCurrent<battle::BattleSetupScreen>(); }));
    ui::MenuScreensController::GetScreen<battle::BattleSetupScreen>().Fight();
    EXPECT_TRUE(PlaysTo(SceneName::MilitaryBase));
}

TEST_F(OpeningEndToEnd, ATapOnAFreeButtonClosesTheMessageAndPressesTheButton) {
    Open();
    ASSERT_TRUE(RunsUntil([] {
        return ui::MenuScreensController::IsCurrent<battle::BattleSetupScreen>() &&
               TutorialScreen::Instance()->IsReadable();
    }));
    const auto& setup = ui::MenuScreensController::GetScreen<battle::BattleSetupScreen>();
    const glm::vec2 place(setup.FightButton->Object().World().Position);
    Hand.Drag(ToWindowPixels(place), ToWindowPixels(place - glm::vec2(100, 0)), 0.1);
    Step(0.5);
    EXPECT_TRUE(TutorialScreen::Instance()->IsInputBlocked()) << "a swipe ends no words";
    Hand.Tap(ToWindowPixels(place));
    EXPECT_FALSE(TutorialScreen::Instance()->IsMessageVisible()) << "the next message must not flash";
    EXPECT_TRUE(
        RunsUntil([] { return ui::MenuScreensController::IsCurrent<battle::BattleVisualizationScreen>(); }));
    EXPECT_TRUE(PlaysTo(SceneName::MilitaryBase));
}

TEST_F(OpeningEndToEnd, LeavingBeforeABattleIsShownHidesTheLoadingScreen) {
    Open();
    ASSERT_TRUE(RunsUntil([&] { return Game.SceneName() == "MultiwaveDesert"; }));
    Step();
    const auto picture = ui::LoadingScreen::Instance();
    ASSERT_TRUE(picture->IsVisible());
    scene::SceneLoadingController::Instance()->LoadScene(SceneName::Registration);
    ASSERT_TRUE(RunsUntil([&] { return Game.SceneName() == "Registration" && !picture->IsVisible(); }));
    EXPECT_FALSE(picture->View->IsActiveSelf());
}

TEST_F(OpeningEndToEnd, ADamagedWaveIsLoggedAndThePlayerComesToTheBaseWithoutABattle) {
    AssetsFolder damaged;
    damaged.Write("battles/TutorWave2.json", "{\"BattleInfo\":");
    std::string log;
    EngineLog::SetCapture([&](std::string_view, std::string_view text, LogKind) { log += text; });
    Open();
    EXPECT_TRUE(PlaysTo(SceneName::MilitaryBase));
    EngineLog::SetCapture({});
    EXPECT_THAT(log, testing::HasSubstr("opening"));
}

TEST_F(OpeningEndToEnd, AfterARestartInTheFirstBattleItStartsAgain) {
    Open();
    ASSERT_TRUE(PlaysTo(SceneName::MultiwaveDesert));
    Game.LoadScene("Start");
    Step();
    ASSERT_TRUE(PlaysTo(SceneName::MultiwaveDesert));
    EXPECT_TRUE(PlaysTo(SceneName::MilitaryBase));
}

}  // namespace
}  // namespace kestrova::tutorial

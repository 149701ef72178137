#include "startup/examples.h"
#include "tests/startup/startup_fixture.h"
#include "scene/scene_object_tag.h"
#include "tutorial/spot.h"
#include "tutorial/tutorial_location.h"
#include "tutorial/tutorial_screen.h"
#include "ui/popups/open_popups.h"

namespace kestrova::tutorial {
namespace {

using scene::SceneObjectTagName;

/// A new player who does what the hand shows him, and finds his way by himself when nobody shows him anything.
class LessonsEndToEnd : public startup::StartupTest {
protected:
    void Act() {
        const TutorialScreen& screen = *TutorialScreen::Instance();
        const auto shown = screen.Hand->Shown();
        if (shown || screen.IsInputBlocked()) idleSteps_ = 0;
        if (screen.IsInputBlocked()) Hand.Tap(At({0, 0}));
        else if (!shown) Wonder();
        else if (shown->From == shown->To) Hand.Tap(At(shown->To));
        else Hand.Drag(At(shown->From), At(shown->To), 0.6);
    }
    void Wonder() {
        const int patience = ui::IsAnyPopupOpen() ? 10 : 80;
        if (++idleSteps_ % patience != 0) return;
        Clock.Now = Clock.Now + TimeSpan::Minutes(30);  // his soldiers may be in the hospital
        GoOn();
    }
    /// Presses the first of these buttons that lies before him.
    void GoOn() {
        if (IsAt("MapMainOverview"))
            return Hand.Tap(
                At(Spot::Of(*scene::SceneObjectTag::GetObject(SceneObjectTagName::CampaignButton)).Center));
        const char* const train = ++attempts_ % 5 == 0 ? "TrainingPrice" : "IncreaseButton";
        for (const char* name : {"Options0", "YesButton", train, "BattleButton", "AttackButton",
                                 "FightButton", "BaseButton", "BackButton", "HomeButton"})
            for (const Handle<Button>& button : Game.FindAll<Button>()) {
                const glm::vec2 place(button->Object().World().Position);
                if (button->Object().Name == name && button->IsInteractable &&
                    Screen.Pick(place) == Handle<SceneObject>(button->Object()))
                    return Hand.Tap(At(place));
            }
    }
    static std::vector<std::string> LessonsLeft() {
        return GameContext::Get<model::Player>().GetTutorialPartsLeft();
    }
    void StartAgain() {
        Game.LoadScene("Start");
        Step();
        EXPECT_TRUE(Runs(startup::IsPlayerAsked));
    }

    HeldClock Clock{UtcNow()};
    int attempts_ = 0;
    int idleSteps_ = 0;  // in which nobody has shown him anything
};

TEST_F(LessonsEndToEnd, ABeginnerGoesThroughThemByTapsAlsoWhenHeLeavesAfterEachOne) {
    Open();
    ASSERT_TRUE(Runs(startup::IsPlayerAsked));
    // The last one waits for somebody whose training takes its time; the first trainings do not.
    const std::vector<std::string> forLater{"15_SpeedUpTraining"};
    for (auto left = LessonsLeft(); left != forLater; left = LessonsLeft()) {
        const auto hasLearnt = [&] {
            Act();
            return LessonsLeft().size() < left.size();
        };
        ASSERT_TRUE(Runs(hasLearnt) || Runs(hasLearnt) || Runs(hasLearnt)) << left.front();
        EXPECT_TRUE(Runs(startup::IsPlayerAsked));
        StartAgain();
    }
}

}  // namespace
}  // namespace kestrova::tutorial

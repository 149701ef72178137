#include "tests/engine/ui_fixture.h"
#include "ui/motion/iterative_transition.h"
#include "ui/motion/linear_path_tween.h"
#include "ui/motion/tween_actions.h"
#include "ui/motion/ui_control_animation.h"
#include "ui/motion/ui_view_transition.h"

namespace kestrova::ui {
namespace {

class Motion : public UiTest {
protected:
    UIFadeTransition& Fade(float duration = 1, const std::string& name = "Fade") {
        UIFadeTransition& made =
            CreateObject(name, Root)
                ->Add<Widget>()
                .Object()
                .Add<UIFadeTransition>([&](UIFadeTransition& fade) { fade.Duration = duration; });
        Write(made, name);
        return made;
    }
    void Write(UITransition& transition, const std::string& name) {
        transition.Listen(transition.Shown, [name] { Journal.push_back(name + " shown"); });
        transition.Listen(transition.Hidden, [name] { Journal.push_back(name + " hidden"); });
    }
    float Alpha(const UIFadeTransition& fade) { return fade.Target->Alpha; }
};

TEST_F(Motion, ATransitionReversesFromItsCurrentValue) {
    UIFadeTransition& fade = Fade();
    fade.HideImmediately();
    EXPECT_FALSE(fade.IsVisible());
    fade.Show(false);
    for (int i = 0; i < 3; ++i) Step(0.1);
    EXPECT_NEAR(Alpha(fade), 0.3, 0.02);
    fade.Show(false);  // has no effect: the fade is running already
    fade.Hide(false);
    Step(0.1);
    EXPECT_NEAR(Alpha(fade), 0.2, 0.02);
    EXPECT_EQ(TakeJournal(), Lines());
    for (int i = 0; i < 3; ++i) Step(0.1);
    EXPECT_EQ(TakeJournal(), Lines{"Fade hidden"});
    EXPECT_FALSE(fade.IsInProgress());
}

TEST_F(Motion, ATransitionToTheCurrentStateReportsItsEndAtOnce) {
    UIFadeTransition& fade = Fade();
    fade.Show(false);
    EXPECT_EQ(TakeJournal(), Lines{"Fade shown"});
    fade.Hide(true);
    fade.Hide(false);
    EXPECT_EQ(TakeJournal(), (Lines{"Fade hidden", "Fade hidden"}));
    fade.ShowImmediately();
    EXPECT_EQ(Alpha(fade), 1);
    EXPECT_EQ(TakeJournal(), Lines());
}

TEST_F(Motion, DeactivatingATransitionMovesItToItsEnd) {
    UIFadeTransition& fade = Fade();
    fade.Hide(false);
    Step(0.1);
    fade.Object().SetActive(false);
    EXPECT_NEAR(Alpha(fade), 0.01, 1e-5);
    EXPECT_EQ(TakeJournal(), Lines());
}

TEST_F(Motion, PartsOfAViewAppearWithTheirDelays) {
    UIFadeTransition &first = Fade(0.2f, "First"), &second = Fade(0.2f, "Second");
    first.HideImmediately();
    second.HideImmediately();
    UIViewTransition& view = Root->Add<UIViewTransition>([&](UIViewTransition& made) {
        made.UIParts = {Handle<UITransition>(first), Handle<UITransition>(second)};
        made.ShowDelays = {0, 0.3f};
        made.HideDelays = {0, 0};
    });
    Write(view, "View");
    view.Show(false);
    Step(0.1);
    EXPECT_TRUE(first.IsInProgress());
    EXPECT_FALSE(second.IsInProgress());
    for (int i = 0; i < 7; ++i) Step(0.1);
    EXPECT_EQ(TakeJournal(), (Lines{"First shown", "Second shown", "View shown"}));
    view.Hide(false);
    for (int i = 0; i < 4; ++i) Step(0.1);
    EXPECT_TRUE(view.IsHidden());
    EXPECT_EQ(TakeJournal().back(), "View hidden");
}

TEST_F(Motion, ATweenIsAStepOfASequence) {
    const Handle<SceneObject> box = CreateObject("Box", Root);
    const auto move = std::make_shared<TweenPositionAction>(*box, 0.2f, glm::vec3(3, 4, 0), Ease::Linear);
    move->AddNextRange({std::make_shared<FunctionalityAction>([] { Journal.push_back("arrived"); })});
    move->Execute();
    Step();
    EXPECT_EQ(TakeJournal(), Lines());
    for (int i = 0; i < 3; ++i) Step();
    EXPECT_EQ(TakeJournal(), Lines{"arrived"});
    EXPECT_EQ(box->Local().Position, glm::vec3(3, 4, 0));
}

TEST_F(Motion, PeriodicalScalingPulsesAndPauses) {
    UIPeriodicalScaling& pulse = CreateObject("Pulse", Root)->Add<UIPeriodicalScaling>([](auto& made) {
        made.AnimationCurve.Keys = {{0, 1}, {0.5f, 1.2f}, {1, 1}};
        made.SingleSetDuration = 1;
        made.MinDelayBetweenSets = made.MaxDelayBetweenSets = 2;
        made.MinFunctionScale = made.MaxFunctionScale = 2;
    });
    const auto highest = [&](int steps) {
        float found = 0;
        for (int i = 0; i < steps; ++i) {
            Step(0.1);
            found = std::max(found, pulse.Object().Local().Scale.x);
        }
        return found;
    };
    EXPECT_EQ(highest(19), 1);
    EXPECT_NEAR(highest(10), 1.4, 0.05);
    pulse.StartAnimation(true);
    Step(0.1);
    Step(0.2);
    EXPECT_GT(pulse.Object().Local().Scale.x, 1.1);
    pulse.Stop();
    EXPECT_EQ(highest(40), 1);
}

TEST_F(Motion, AMoveAlongAPathKeepsItsSpeedAndIgnoresASecondPath) {
    SceneObject& traveller = Make<Widget>().Object();
    int arrivals = 0;
    const auto send = [&](std::vector<glm::vec3> path) {
        LinearPathTween::Move(traveller, 0.5f, std::move(path), [&] { ++arrivals; });
    };
    send({{0, 0, 0}, {10, 0, 0}, {100, 0, 0}});  // takes two seconds, however many points the path has
    send({{0, 0, 0}, {0, 100, 0}});              // ignored: the object is moving already
    for (int i = 0; i < 10; ++i) Step(0.1);
    EXPECT_NEAR(traveller.World().Position.x, 50, 6);
    EXPECT_EQ(traveller.World().Position.y, 0);
    EXPECT_EQ(arrivals, 0);
    for (int i = 0; i < 11; ++i) Step(0.1);
    EXPECT_EQ(arrivals, 1);
    EXPECT_NEAR(traveller.World().Position.x, 100, 0.01);
}

}  // namespace
}  // namespace kestrova::ui

#include "engine/metronome.h"
#include "engine/wait_actions.h"
#include "tests/engine/core_fixture.h"

namespace kestrova {
namespace {

class ActionTest : public CoreTest {
protected:
    using Pointer = ExecutingAction::Pointer;
    Pointer Say(const std::string& word) {
        return std::make_shared<FunctionalityAction>([this, word] { Said += word; });
    }
    Pointer Wait(float seconds) { return std::make_shared<WaitForSecondsAction>(Host, seconds); }
    static Pointer Line(ExecutingAction::Actions actions) {
        return std::make_shared<LinearMultyAction>(std::move(actions));
    }
    static Pointer Group(ExecutingAction::Actions actions) {
        return std::make_shared<ParallelMultyAction>(std::move(actions));
    }

    Component& Host = CreateObject("Host")->Add<HookRecorder>();
    std::string Said;
};

TEST_F(ActionTest, ImmediateStepsRunInOneCall) {
    const Pointer line = Line({Say("a"), Group({Say("b"), Say("c")}), Line({}), Say("d")});
    line->AddNextRange({Say("e")});
    line->Execute();
    EXPECT_EQ(Said, "abcde");
}

TEST_F(ActionTest, AParallelGroupContinuesAfterItsSlowestBranch) {
    LinearMultyAction::ExecuteSequence({Group({Wait(1), Wait(3)}), Say("x")});
    for (int i = 0; i < 29; ++i) Step();
    EXPECT_EQ(Said, "");
    for (int i = 0; i < 3; ++i) Step();
    EXPECT_EQ(Said, "x");
}

TEST_F(ActionTest, ADelayedCallPausesWithTheGameAndCanBeCancelled) {
    Game.Clock.Scale = 0;
    const Pointer first = ExecutingActionsUtils::ExecuteDelayed(Host, [this] { Said += "1"; }, 1);
    const Pointer second = ExecutingActionsUtils::ExecuteDelayed(Host, [this] { Said += "2"; }, 1);
    for (int i = 0; i < 20; ++i) Step();
    Game.Clock.Scale = 1;
    second->TryInterrupt();
    for (int i = 0; i < 12; ++i) Step();
    EXPECT_EQ(Said, "1");
    first->TryInterrupt();
}

TEST_F(ActionTest, InterruptingASequenceAfterAFinishedWaitLetsTheRestRun) {
    const Pointer line = Line({Wait(0.2f), Wait(0.5f), Say("x")});
    line->Execute();
    for (int i = 0; i < 4; ++i) Step();
    line->TryInterrupt();
    for (int i = 0; i < 8; ++i) Step();
    EXPECT_EQ(Said, "x");
}

TEST_F(ActionTest, InterruptingAFinishedActionCancelsTheOnesAfterIt) {
    const Pointer first = Say("a"), second = Wait(1);
    first->AddNextRange({second});
    second->AddNextRange({Say("b")});
    first->Execute();
    first->TryInterrupt();
    for (int i = 0; i < 12; ++i) Step();
    EXPECT_EQ(Said, "a");
}

TEST_F(ActionTest, WaitsEndWithTheirHost) {
    LinearMultyAction::ExecuteSequence({std::make_shared<WaitFramesAction>(Host, 0), Say("now"),
                                        std::make_shared<WaitFramesAction>(Host, 3), Say("later")});
    EXPECT_EQ(Said, "now");
    Host.Object().Destroy();
    for (int i = 0; i < 5; ++i) Step();
    EXPECT_EQ(Said, "now");
}

TEST_F(ActionTest, ACounterRunsTheNextActionFromItsCountOn) {
    const auto counter = std::make_shared<CounterAction>(2);
    counter->AddNextRange({Say("x")});
    for (int i = 0; i < 3; ++i) counter->Execute();
    EXPECT_EQ(Said, "xx");
}

TEST_F(ActionTest, TheMetronomeSkipsTicksThatItMissed) {
    Metronome& metronome = CreateObject("Metronome")->Add<Metronome>();
    std::vector<double> ticks;
    const Connection link = metronome.Tick.Connect([&] { ticks.push_back(GameClock().Now); });
    for (int i = 0; i < 7; ++i) Step(0.6);
    ASSERT_EQ(ticks.size(), 3u);
    EXPECT_NEAR(ticks[2], 3.6, 0.001);
    Step(10);
    EXPECT_EQ(ticks.size(), 4u);
}

}  // namespace
}  // namespace kestrova

#include "tests/engine/core_fixture.h"

#include <gmock/gmock.h>

namespace kestrova {

using LifecycleTest = CoreTest;

ObjectTemplate Family() {
    const ComponentTemplate witness{.Type = &TypeOf<HookRecorder>()};
    return {.Name = "Parent",
            .Components = {witness},
            .Children = {{.Name = "Child", .Components = {witness}},
                         {.Name = "Sleeper", .IsActive = false, .Components = {witness}}}};
}

TEST_F(LifecycleTest, EachHookRunsForAllObjectsBeforeTheNextHookParentsFirst) {
    const auto parent = Instantiate(Family());
    EXPECT_EQ(TakeJournal(), (Lines{"Parent Created", "Child Created", "Parent Enabled", "Child Enabled"}));
    Step();
    EXPECT_EQ(TakeJournal(), (Lines{"Parent FirstFrame", "Child FirstFrame", "Parent Frame", "Child Frame",
                                    "Parent LateFrame", "Child LateFrame"}));
    parent->Destroy();
    EXPECT_EQ(TakeJournal(), (Lines{"Parent Disabled", "Child Disabled"}));
    Step();
    EXPECT_EQ(TakeJournal(), (Lines{"Parent Destroyed", "Child Destroyed"})) << "the sleeper never lived";
}

TEST_F(LifecycleTest, AnInactiveObjectIsCreatedWhenItIsFirstActivated) {
    const auto sleeper = Instantiate(Family())->FindChild("Sleeper");
    TakeJournal();
    sleeper->SetActive(true);
    sleeper->SetActive(false);
    sleeper->SetActive(true);
    EXPECT_EQ(TakeJournal(),
              (Lines{"Sleeper Created", "Sleeper Enabled", "Sleeper Disabled", "Sleeper Enabled"}));
}

static void Appear() { CreateObject("Late")->Add<HookRecorder>(); }

struct LateCreator : Component {
    void LateFrame() override {
        if (!std::exchange(HasGuest, true)) Appear();
    }
    bool HasGuest = false;
};

/// Without its first frame, the object would be drawn as its template left it.
TEST_F(LifecycleTest, AnObjectCreatedLateInAFrameGetsItsFirstFrameBeforeItIsDrawn) {
    const Lines all{"Late Created", "Late Enabled", "Late FirstFrame", "Late Frame", "Late LateFrame"};
    const Connection connection = Game.Motion.Once(Appear);
    Step();
    EXPECT_EQ(TakeJournal(), all);
    Step();
    EXPECT_EQ(TakeJournal(), (Lines{"Late Frame", "Late LateFrame"})) << "once a frame";
    Game.RootObjects().front()->Destroy();
    Step();
    TakeJournal();
    CreateObject("Creator")->Add<LateCreator>();
    Step();
    EXPECT_EQ(TakeJournal(), all);
}

struct Early : HookRecorder {
    static constexpr int Order = -10;
};

TEST_F(LifecycleTest, SortsHooksByOrder) {
    const ObjectTemplate both{.Name = "A",
                              .Components = {{.Type = &TypeOf<HookRecorder>()}},
                              .Children = {{.Name = "B", .Components = {{.Type = &TypeOf<Early>()}}}}};
    Instantiate(both);
    EXPECT_EQ(TakeJournal(), (Lines{"B Created", "A Created", "B Enabled", "A Enabled"}));
    Step();
    EXPECT_EQ(TakeJournal(),
              (Lines{"B FirstFrame", "A FirstFrame", "B Frame", "A Frame", "B LateFrame", "A LateFrame"}));
}

struct Prepared : Component {
    int Value = 0, Seen = -1;
    void Created() override { Seen = Value; }
};

TEST_F(LifecycleTest, LetsTheCallerPrepareAComponentBeforeCreated) {
    const auto object = CreateObject("A");
    EXPECT_EQ(object->Add<Prepared>([](Prepared& added) { added.Value = 7; }).Seen, 7);
}

struct Clumsy : Component {
    void Frame() override { throw InvalidOperationError("No weapon in hand"); }
};

TEST_F(LifecycleTest, AFailingHookIsLoggedWithItsObjectAndTheGameContinues) {
    const auto squad = CreateObject("Squad");
    CreateObject("Trooper", squad)->Add<Clumsy>();
    squad->Add<HookRecorder>();
    Step();
    EXPECT_EQ(Log, (Lines{"No weapon in hand | Clumsy Frame of /Squad/Trooper"}));
    EXPECT_THAT(TakeJournal(), testing::Contains("Squad LateFrame"));
}

struct Unborn : HookRecorder {
    void Created() override { throw InvalidOperationError("No place to be"); }
};

TEST_F(LifecycleTest, AComponentWhoseCreatedFailsIsDisabled) {
    EXPECT_FALSE(CreateObject("A")->Add<Unborn>().IsEnabled());
    Step();
    EXPECT_EQ(TakeJournal(), Lines{});
    EXPECT_EQ(Log, Lines{"No place to be | Unborn Created of /A"});
}

TEST_F(LifecycleTest, DestroyEndsRoutinesAndHandlesAtOnceAndFreesMemoryLater) {
    const auto object = CreateObject("A");
    HookRecorder& witness = object->Add<HookRecorder>();
    int calls = 0;
    witness.CallEvery(0.1, [&] { ++calls; });
    Event<> rumour;
    witness.Listen(rumour, [&] { ++calls; });
    object->Destroy();
    EXPECT_FALSE(object);
    EXPECT_THROW(object->Path(), NullReferenceError);
    EXPECT_EQ(witness.Object().Name, "A") << "code inside may finish";
    rumour.Raise();
    Step();
    EXPECT_EQ(calls, 0);
}

TEST_F(LifecycleTest, ADisabledComponentOnlyHearsPermanentSubscriptions) {
    Event<> rumour;
    HookRecorder& witness = CreateObject("A")->Add<HookRecorder>();
    int always = 0, sometimes = 0;
    witness.Listen(rumour, [&] { ++always; });
    witness.ListenWhileEnabled(rumour, [&] { ++sometimes; });
    rumour.Raise();
    witness.SetEnabled(false);
    rumour.Raise();
    EXPECT_EQ(always, 2);
    EXPECT_EQ(sometimes, 1);
}

TEST_F(LifecycleTest, RemovesASingleComponent) {
    const auto object = CreateObject("A");
    object->Add<HookRecorder>();
    object->Get<HookRecorder>()->Remove();
    EXPECT_FALSE(object->Get<HookRecorder>());
    Step();
    EXPECT_EQ(TakeJournal(), (Lines{"A Created", "A Enabled", "A Disabled", "A Destroyed"}));
}

struct Bureau : Singleton<Bureau> {};
struct Radio : PersistentSingleton<Radio> {};
struct Archive : LazyPersistentSingleton<Archive> {};

TEST_F(LifecycleTest, SingletonsLiveAsLongAsTheirSceneOrTheGame) {
    Game.SceneSource = [](const std::string&) {
        return std::make_shared<ObjectTemplate>(ObjectTemplate{
            .Children = {{.Name = "Scene", .Components = {{.Type = &TypeOf<Bureau>()}}},
                         {.Name = "Tower",
                          .Components = {{.Type = &TypeOf<HookRecorder>()}, {.Type = &TypeOf<Radio>()}}}}});
    };
    Game.LoadScene("One");
    Step();
    const auto bureau = Bureau::Instance();
    const auto radio = Radio::Instance();
    const auto archive = Archive::Instance();
    TakeJournal();
    Game.LoadScene("Two");
    Step();
    EXPECT_FALSE(bureau);
    EXPECT_TRUE(Bureau::Instance());
    EXPECT_TRUE(radio == Radio::Instance());
    EXPECT_TRUE(archive == Archive::Instance());
    EXPECT_EQ(Log, (Lines{"There is another instance of the Tower in the scene. Destroying excess object."}));
    Step();
    EXPECT_THAT(TakeJournal(), testing::Not(testing::Contains("Tower Created")))
        << "the second tower never lived";
}

TEST_F(LifecycleTest, ChangesScenesAtTheEndOfTheFrame) {
    Game.SceneSource = [](const std::string& name) {
        if (name == "Nowhere") throw ArgumentError("There is no template Nowhere.");
        return std::make_shared<ObjectTemplate>(
            ObjectTemplate{.Children = {{.Name = name, .Components = {{.Type = &TypeOf<HookRecorder>()}}}}});
    };
    Lines loaded;
    const Connection connection =
        Game.SceneLoaded.Connect([&](const std::string& name) { loaded.push_back(name); });
    const auto host = CreateObject("Host");
    host->KeepAcrossScenes();
    std::string after;
    host->Add<Prepared>().StartRoutine([&]() -> Routine {
        co_await Engine::Get().LoadScene("Base");
        after = Engine::Get().SceneName();
        EXPECT_EQ(CoreTest::Journal.back(), "Base Frame");
    });
    EXPECT_EQ(TakeJournal(), Lines{}) << "it sleeps until the frame ends";
    Step();
    EXPECT_EQ(TakeJournal(), (Lines{"Base Created", "Base Enabled"}));
    Step();
    EXPECT_EQ(after, "Base");
    EXPECT_THROW(Game.LoadScene("Nowhere"), ArgumentError);
    EXPECT_EQ(loaded, Lines{"Base"});
}

}  // namespace kestrova

#include "core_fixture.h"
#include "engine/animation/animation.h"
#include "engine/animation/animation_file.h"
#include "engine/animation/animator.h"
#include "engine/templates/templates.h"
#include "foundation/assets.h"
#include "tests/temp_folder.h"

namespace kestrova {

namespace {

class AnimatorTest : public CoreTest {
protected:
    void Frames(int count, double seconds = 0.02) {
        while (count-- > 0) Step(seconds);
    }
    int LayerOf(std::string_view path) { return Body->LayerIndex(path.substr(0, path.find('.'))); }
    bool Plays(std::string_view path) { return Body->CurrentState(LayerOf(path)) == NameHash(path); }
    bool Enters(std::string_view path) { return Body->NextState(LayerOf(path)) == NameHash(path); }
    glm::vec3 PlaceOf(const char* below, glm::vec3 point = glm::vec3(0)) {
        std::vector<SceneObject*> open{Soldier.Get()};
        while (!open.empty()) {
            SceneObject* next = open.back();
            open.pop_back();
            if (next->Name == below) return next->World().TransformPoint(point);
            std::ranges::copy(next->Children(), std::back_inserter(open));
        }
        ADD_FAILURE() << "no " << below;
        return {};
    }

    Animation Motion;
    Templates Authored;
    Handle<SceneObject> Soldier = Template{"trooper"}.Create();
    Handle<Animator> Body = Soldier->Get<Animator>();
};

TEST_F(AnimatorTest, StartsInTheFirstStateOfEachLayer) {
    EXPECT_TRUE(Plays("Stances.Ready"));
    EXPECT_TRUE(Plays("Locomotions.Empty"));
    EXPECT_EQ(Body->LayerIndex("Locomotions"), 1);
    EXPECT_EQ(Body->LayerIndex("Nowhere"), -1);
    EXPECT_EQ(Body->CurrentState(-1), NameHash());
}

TEST_F(AnimatorTest, AnActionPlaysToItsEndAndFadesBack) {
    Body->SetTrigger("attack");
    Frames(1);
    EXPECT_TRUE(Plays("BodyTop.Empty") && Enters("BodyTop.Attack"))
        << "acts in the frame in which it was set";
    EXPECT_FALSE(Body->GetBool("attack"));
    Frames(36);  // 0.74 of the 0.75 seconds that the attack lasts
    EXPECT_TRUE(Plays("BodyTop.Attack"));
    EXPECT_FALSE(Body->IsInTransition(LayerOf("BodyTop")));
    Frames(2);
    EXPECT_TRUE(Plays("BodyTop.Attack") && Enters("BodyTop.Empty"));
    Frames(8);
    EXPECT_TRUE(Plays("BodyTop.Empty"));
}

TEST_F(AnimatorTest, TriggersWaitUntilTheyAreUsedOrReset) {
    Body->SetEnabled(false);
    Body->SetTrigger("steady");
    Body->SetTrigger("dead");
    Body->ResetTrigger("dead");
    Frames(10);
    EXPECT_TRUE(Body->GetBool("steady"));
    Body->SetEnabled(true);
    Frames(1);
    EXPECT_TRUE(Enters("Stances.Steady"));
}

TEST_F(AnimatorTest, AllLayersSeeATriggerAndTheLatestWins) {
    Body->SetTrigger("moveForward");
    Frames(20);
    EXPECT_TRUE(Plays("Locomotions.MoveForward"));
    Body->SetTrigger("ready");
    Body->SetTrigger("steady");
    Frames(20);
    EXPECT_TRUE(Plays("Stances.Steady") && Plays("Locomotions.Empty"));
    EXPECT_FALSE(Body->GetBool("ready"));
}

TEST_F(AnimatorTest, RepeatingATriggerContinuesAStanceButRestartsAnAction) {
    Body->SetTrigger("ready");
    Body->SetTrigger("reload");
    Frames(20);
    Body->SetTrigger("ready");
    Body->SetTrigger("reload");
    Frames(1);
    EXPECT_FALSE(Body->IsInTransition(LayerOf("Stances")));
    EXPECT_TRUE(Plays("BodyTop.Reload") && Enters("BodyTop.Reload"));
}

TEST_F(AnimatorTest, ACurveSetsItsParameterEvenIfAFrameSkipsIt) {
    Body->SetTrigger("attack");
    Frames(5);
    EXPECT_EQ(Body->GetFloat("attackCurve"), 0);
    Frames(2);
    EXPECT_GT(Body->GetFloat("attackCurve"), 0.5f);
    Frames(60);
    EXPECT_EQ(Body->GetFloat("attackCurve"), 0);
    Body->SetTrigger("attack");
    Frames(1, 2);
    EXPECT_GT(Body->GetFloat("attackCurve"), 0.5f);
}

TEST_F(AnimatorTest, EventsComeOnceAndInOrderAtAnyPace) {
    for (const double frame : {0.004, 0.02, 0.1, 3.0}) {
        Lines heard;
        Connection hears = Soldier->Called("ShowFlash").Connect([&] { heard.push_back("flash"); });
        hears +=
            Soldier->Called("PlaySFXWithKey1").Connect([&](const std::string& key) { heard.push_back(key); });
        Body->SetTrigger("attack");
        Body->SetTrigger("dead");
        for (double time = 0; time < 2; time += frame) Frames(1, frame);
        EXPECT_EQ(heard, (Lines{"flash", "flash", "flash", "BodyFall"})) << frame;
        Body->SetTrigger("ready");
        Frames(30);
    }
}

TEST_F(AnimatorTest, EachSoldierWhoFallsOnHisBackIsHeard) {
    int falls = 0;
    const Connection hears = Soldier->Called("PlaySFXWithKey1").Connect([&](const std::string& key) {
        falls += key == "BodyFall";
    });
    for (const char* const way : {"dead", "killedWithFatalKnife", "sufferFromBazooka", "knockback"}) {
        Body->SetTrigger(way);
        Frames(120);
        EXPECT_EQ(std::exchange(falls, 0), 1) << way;
        Body->SetTrigger("ready");
        Frames(30);
    }
}

TEST_F(AnimatorTest, AnInterruptedActionFiresNoMoreEvents) {
    bool flashed = false;
    const Connection hears = Soldier->Called("ShowFlash").Connect([&] { flashed = true; });
    Body->SetTrigger("attack");
    Frames(3);
    Body->SetTrigger("sufferFromWeapon1");
    Frames(60);
    EXPECT_FALSE(flashed);
}

TEST_F(AnimatorTest, AnEventMayDestroyItsSoldierAndAnotherOne) {
    const auto other = Template{"trooper"}.Create();
    const Connection hears = Soldier->Called("ShowFlash").Connect([&] {
        other->Destroy();
        Soldier->Destroy();
    });
    Body->SetTrigger("attack");
    other->Get<Animator>()->SetTrigger("attack");
    Frames(30);
    EXPECT_FALSE(Soldier || other);
    EXPECT_EQ(Log, Lines());
}

TEST_F(AnimatorTest, TheBodyLayerMovesTheHipsAndTheUpperBodyLayerDoesNot) {
    Body->SetTrigger("steady");
    Frames(30);
    const glm::vec3 before = PlaceOf("Trooper_Hips");
    const auto furthest = [&](float body, float top) {
        Body->SetLayerWeight(LayerOf("Body"), body);
        Body->SetLayerWeight(LayerOf("BodyTop"), top);
        Body->SetTrigger("sufferFromWeapon1");
        float result = 0;
        for (int i = 0; i < 40; ++i) {
            Frames(1);
            result = std::max(result, glm::distance(before, PlaceOf("Trooper_Hips")));
        }
        return result;
    };
    EXPECT_LT(furthest(0, 1), 0.01f);
    EXPECT_GT(furthest(1, 0), 0.03f);
}

TEST_F(AnimatorTest, AnInactiveSoldierAcceptsTriggersAndKeepsTheirState) {
    const auto reserve = CreateObject("Reserve");
    reserve->SetActive(false);
    const auto animator = Template{"trooper"}.Create(reserve)->Get<Animator>();
    animator->SetTrigger("lie");
    animator->Advance(0.1f);
    EXPECT_EQ(animator->CurrentState(0), NameHash("Stances.Lie"));
    reserve->SetActive(true);
    Frames(2);
    EXPECT_EQ(animator->CurrentState(0), NameHash("Stances.Lie"));
}

TEST_F(AnimatorTest, HandsFeetAndHeadNeverJumpBetweenFrames) {
    const char* triggers[] = {"steady", "attack", "moveForward", "sufferFromWeapon1", "attack",
                              "ready",  "dead",   "ready",       "moveForward",       "steady"};
    const char* ends[] = {"Trooper_Head", "Trooper_Hand_L", "Trooper_Hand_R", "Trooper_Foot_L",
                          "Trooper_Foot_R"};
    std::vector<glm::vec3> last(std::size(ends));
    Body->SetFloat("speed", 0.25f);
    float worst = 0;
    for (int frame = 0; frame < 600; ++frame) {
        if (frame % 17 == 0) Body->SetTrigger(triggers[frame / 17 % std::size(triggers)]);
        Frames(1, 0.005);
        for (std::size_t i = 0; i < last.size(); ++i) {
            const glm::vec3 now = PlaceOf(ends[i]);
            if (frame > 0) worst = std::max(worst, glm::distance(last[i], now));
            last[i] = now;
        }
    }
    EXPECT_LT(worst, 0.06f) << "12 units a second is the fastest fall of a hand";
}

TEST_F(AnimatorTest, EveryTriggerShowsItsStateAndEveryActionEnds) {
    const std::shared_ptr<const Machine> machine = Body->Controller;
    int states = 0;
    for (std::size_t layer = 0; layer < machine->Layers.size(); ++layer)
        for (const Machine::State& state : machine->Layers[layer].States) {
            if (state.On.empty() || state.Clips.empty()) continue;
            ++states;
            const int index = static_cast<int>(layer);
            Body->SetTrigger(machine->Parameters[state.On[0]].Hash);
            Frames(1);
            EXPECT_TRUE(Body->NextState(index) == state.Path || Body->CurrentState(index) == state.Path)
                << state.Name;
            Frames(150);
            if (state.Then >= 0)
                EXPECT_EQ(Body->CurrentState(index), machine->Layers[layer].States[state.Then].Path)
                    << state.Name;
            Body->SetTrigger("levitateEnd");
            Body->SetTrigger("ready");
            Frames(60);
        }
    EXPECT_GE(states, 38);
}

TEST_F(AnimatorTest, HandsHoldTheWeaponAndFeetStandOnTheGround) {
    const glm::vec3 palm = glm::vec3(0, -7.5f, 2) / 190.f, sole = glm::vec3(0, -12, 0) / 190.f;
    for (const char* stance : {"ready", "steady"}) {
        Body->SetTrigger(stance);
        Frames(30);
        EXPECT_LT(glm::distance(PlaceOf("RightGrip"), PlaceOf("Trooper_Hand_R", palm)), 0.012f) << stance;
        EXPECT_LT(glm::distance(PlaceOf("LeftGrip"), PlaceOf("Trooper_Hand_L", palm)), 0.012f) << stance;
        for (const char* foot : {"Trooper_Foot_L", "Trooper_Foot_R"})
            EXPECT_NEAR(PlaceOf(foot, sole).y, 0, 0.005f) << stance;
    }
}

class AnimationFileTest : public CoreTest {
protected:
    /// The error of a file with this text, or "fine".
    std::string MistakeOf(const std::string& text) {
        Folder.Write("odd.json", text);
        try {
            LoadStateMachine(Folder.Path / "odd.json");
        } catch (const SerializationError& error) { return error.what(); }
        return "fine";
    }
    AssetsFolder Folder;
};

TEST_F(AnimationFileTest, MistakesAreNamedWithFileAndLine) {
    Folder.Write("base.json",
                 R"({"Figure": {"Model": "Soldiers/Trooper", "Prefix": "Trooper_", "Moves": "Hips"},
 "Poses": {"Stand": {"At": {"Hips": [0, 80, 0]}}},
 "Clips": {"Ready": {"Keys": [[0, "Stand"]]}, "Turn": {"Loops": true, "Keys": [[0, "Stand"], [1, "Stand"]]}},
 "Layers": [{"Name": "Stances", "States": {"Ready": {}, "Turn": {"On": "turn"}}}]})");
    const std::pair<const char*, const char*> cases[] = {
        {R"({"Extends": "base"})", "fine"},
        {R"({"Extends": "bass"})", "odd.json: There is no such file. At Extends (line 1)."},
        {R"({"Extends": "odd"})", "odd.json: The file extends itself. At Extends (line 1)."},
        {"{\"Extends\": \"base\",\n\"Poeses\": {}}",
         "odd.json: AnimationRecord has no such member. At Poeses (line 2)."},
        {R"({"Extends": "base", "Poses": {"Aim": {"Base": "Stnd"}}})",
         "odd.json: There is no pose \"Stnd\". At Poses.Aim.Base (line 1)."},
        {R"({"Extends": "base", "Poses": {"Aim": {"Turn": {"Hed": [0, 0, 0]}}}})",
         "odd.json: There is no bone \"Hed\". At Poses.Aim.Turn.Hed (line 1)."},
        {R"({"Extends": "base", "Poses": {"Aim": {"At": {"Head": [0, 0, 0]}}}})",
         "odd.json: Only hips, hands, feet and weapon can be placed. At Poses.Aim.At.Head (line 1)."},
        {R"({"Extends": "base", "Clips": {"Nod": {"Keys": [[0, "Stand"], [1, "Nodd"]]}}})",
         "odd.json: There is no pose \"Nodd\". At Clips.Nod.Keys[1][1] (line 1)."},
        {R"({"Extends": "base", "Clips": {"Nod": {"Keys": [[1, "Stand"], [1, "Stand"]]}}})",
         "odd.json: The times of keys must rise. At Clips.Nod (line 1)."},
        {R"({"Extends": "base", "Clips": {"Nod": {"Curves": {"power": [[0, 1]]}}}})",
         "odd.json: There is no parameter \"power\". At Clips.Nod.Curves.power (line 1)."},
        {R"({"Extends": "base", "Layers": [{"Name": "Stances", "States": {"Nod": {"On": "nod"}}}]})",
         "odd.json: There is no clip \"Nod\". At Layers[0].States.Nod (line 1)."},
        {R"({"Extends": "base", "Layers": [{"Name": "Stances", "States": {"Turn": {"On": "turn", "Then": "Redy"}}}]})",
         "odd.json: The layer has no state \"Redy\". At Layers[0].States.Turn.Then (line 1)."},
        {R"({"Extends": "base", "Layers": [{"Name": "Stances", "States": {"Turn": {"On": "turn", "Then": "Ready"}}}]})",
         "odd.json: The clip loops: without \"Lasts\" the state never ends. At Layers[0].States.Turn.Then "
         "(line "
         "1)."},
        {R"({"Extends": "base", "Without": "Trun"})",
         "odd.json: There is no state \"Trun\". At Without (line 1)."},
    };
    for (const auto& [text, message] : cases) EXPECT_EQ(MistakeOf(text), message) << text;
}

TEST_F(AnimationFileTest, TwoParametersWithTheSameHashAreAnError) {
    ASSERT_EQ(NameHash("costarring"), NameHash("liquid"));
    EXPECT_EQ(MistakeOf(R"({"Parameters": {"costarring": 0, "liquid": 0}})"),
              "odd.json: \"liquid\" and \"costarring\" have the same hash. At Parameters.liquid (line 1).");
}

TEST_F(AnimationFileTest, ExtendingFileStatesOnlyTheDifference) {
    const auto rifle = FindStateMachine("soldier"), pistol = FindStateMachine("Pistol");
    EXPECT_EQ(pistol->Name, "Pistol");
    EXPECT_EQ(pistol->Clips.size(), rifle->Clips.size());
    EXPECT_TRUE(rifle->Find("attack2") >= 0 && pistol->Find("attack2") < 0);
    EXPECT_EQ(FindStateMachine("soldier"), rifle) << "made once";
}

TEST_F(AnimationFileTest, EveryAnimationFileLoadsAndEverySoldierHasAnAttack) {
    int soldiers = 0;
    for (const auto& file : Assets::FilesBelow("animation", ".json")) {
        const auto machine = LoadStateMachine(file);
        if (machine->Layers.empty()) continue;
        ++soldiers;
        EXPECT_TRUE(machine->Find("attack") >= 0 && machine->Layers.at(1).Name == "Locomotions") << file;
        const auto& attack = machine->Clips.at("Attack");
        float strongest = 0, last = 1;
        for (float time = 0; time <= attack.Length; time += 1 / 60.f) {
            attack.Curves.at(0).Keys.Sample(time, &last);
            strongest = std::max(strongest, last);
        }
        EXPECT_TRUE(strongest > 0.5f && last == 0) << file << ": a blow that the game sees once";
    }
    EXPECT_GE(soldiers, 28);
}

TEST_F(AnimationFileTest, ADamagedFileIsLoggedOnceAndItsObjectStaysStill) {
    Folder.Write("animation/broken.json", "{\"Clips\": {\"Open\" 3}}");
    const Animation motion;
    for (int i = 0; i < 2; ++i) {
        const auto door = CreateObject("Door");
        Animator& animator = door->Add<Animator>([](Animator& added) { added.File = "broken"; });
        animator.SetTrigger("open");
        animator.SetLayerWeight(1, 1);
        Step();
        EXPECT_EQ(door->Local().Position, glm::vec3(0));
    }
    ASSERT_EQ(Log.size(), 1u);
    EXPECT_TRUE(Log[0].starts_with("broken.json: ")) << Log[0];
}

}  // namespace

}  // namespace kestrova

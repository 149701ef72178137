// Hooks, event handlers, conditions and destructors that change random objects. Address and undefined behaviour
// sanitizers find the faults; CHAOS=1000 plays more rounds.
#include "foundation/random.h"
#include "tests/engine/core_fixture.h"

#include <gmock/gmock.h>

#include <cstdlib>

namespace kestrova {

class ChaosTest : public CoreTest {
public:
    /// Changes a random object, unless this round's limit is reached.
    static void MakeTrouble();
    static int Roll(int sides) { return dice.Range(0, sides); }

    static inline Random dice{0};
    static inline int troubles = 0;
    static inline int alive = 0;
    static inline int running = 0;
    static inline std::vector<Handle<SceneObject>> known;
    static inline Event<int> rumour;
};

namespace {

/// A local variable or lambda capture whose destructor changes random objects.
struct LastWill {
    LastWill() = default;
    LastWill(LastWill&& other) noexcept : IsValid(std::exchange(other.IsValid, false)) {}
    ~LastWill() {
        if (IsValid) RunGuarded(ChaosTest::MakeTrouble, [] { return "a last will"; });
    }
    bool IsValid = true;
};

Routine Wander(int depth) {
    const LastWill will;
    // Longer than the small string buffer: the sanitizer watches only the heap.
    const std::string memory(50, 'm');
    for (int steps = ChaosTest::Roll(5); steps >= 0; --steps) {
        ChaosTest::MakeTrouble();
        const auto ask = [&memory] {
            ChaosTest::MakeTrouble();
            return ChaosTest::Roll(3) == 0 && memory.front() == 'm';
        };
        switch (ChaosTest::Roll(8)) {
            case 0: co_await NextFrame(); break;
            case 1: co_await Seconds(0.05 * ChaosTest::Roll(4)); break;
            case 2: co_await EndOfFrame(); break;
            case 3: co_await Until(ask); break;
            case 4: co_await Raised(ChaosTest::rumour); break;
            case 5: throw InvalidOperationError("lost");
            default:
                if (depth < 3) co_await Wander(depth + 1);
        }
    }
}

struct Goblin : Component {
    void Created() override {
        ++ChaosTest::alive;
        Listen(ChaosTest::rumour, [will = LastWill()] { ChaosTest::MakeTrouble(); });
        ChaosTest::MakeTrouble();
    }
    void Enabled() override {
        ++ChaosTest::running;
        ListenWhileEnabled(ChaosTest::rumour, &Goblin::Grumble);
        ChaosTest::MakeTrouble();
    }
    void FirstFrame() override { ChaosTest::MakeTrouble(); }
    void Frame() override { ChaosTest::MakeTrouble(); }
    void LateFrame() override { ChaosTest::MakeTrouble(); }
    void Disabled() override {
        --ChaosTest::running;
        ChaosTest::MakeTrouble();
    }
    void Destroyed() override {
        --ChaosTest::alive;
        ChaosTest::MakeTrouble();
    }
    void Grumble(int loudness) const {
        if (loudness > 8) throw InvalidOperationError("too loud");
    }
};

ObjectTemplate Clan() {
    const ComponentTemplate goblin{.Type = &TypeOf<Goblin>()};
    return {.Name = "Clan",
            .IsActive = ChaosTest::Roll(4) > 0,
            .Components = {goblin},
            .Children = {{.Name = "Child", .Components = {goblin, goblin}},
                         {.Name = "Sleeper", .IsActive = false, .Components = {goblin}}}};
}

}  // namespace

void ChaosTest::MakeTrouble() {
    if (--troubles < 0) return;
    const bool isCrowded = alive > 300;
    std::erase_if(known, [](const auto& each) { return !each; });
    if (known.empty()) {
        if (!isCrowded) known.push_back(Instantiate(Clan()));
        return;
    }
    const auto anybody = [] { return known[std::size_t(Roll(int(known.size())))]; };
    const Handle<SceneObject> victim = anybody();
    const Handle<Goblin> goblin = victim->Get<Goblin>();
    switch (Roll(18)) {
        case 0: victim->Destroy(); break;
        case 1: victim->SetActive(false); break;
        case 2: victim->SetActive(true); break;
        case 3: victim->DestroyAfter(0.1 * Roll(5)); break;
        case 4: victim->KeepAcrossScenes(); break;
        case 5:
            if (const auto parent = anybody(); !parent->World().Position.x) {
                try {
                    victim->SetParent(parent, Keep(Roll(3)));
                } catch (const InvalidOperationError&) {}  // the new parent is a child of the object
            }
            break;
        case 6: RunGuarded([] { rumour.Raise(Roll(10)); }, [] { return "a rumour"; }); break;
        case 7:
            if (Roll(30) == 0) Engine::Get().LoadScene("Any");
            break;
        case 8:
            if (!isCrowded) known.push_back(Instantiate(Clan(), victim));
            break;
        case 9:
            if (!isCrowded) victim->Add<Goblin>();
            break;
        default:
            if (!goblin) break;
            switch (Roll(6)) {
                case 0: goblin->Remove(); break;
                case 1: goblin->StopRoutines(); break;
                case 2: goblin->SetEnabled(Roll(2) == 0); break;
                case 3: goblin->CallAfter(0.1, MakeTrouble); break;
                default: goblin->StartRoutine(Wander(0)); break;
            }
    }
}

TEST_F(ChaosTest, NoComponentIsLeftAfterRandomChangesDuringHooksAndEvents) {
    Game.SceneSource = [](const std::string&) {
        return std::make_shared<ObjectTemplate>(ObjectTemplate{.Children = {Clan(), Clan()}});
    };
    const char* rounds = std::getenv("CHAOS");
    int most = 0;
    for (int round = 0; round < (rounds ? std::atoi(rounds) : 10); ++round) {
        dice = Random(std::uint32_t(round));
        for (int frame = 0; frame < 100; ++frame) {
            troubles = 300;
            MakeTrouble();
            Step(0.05);
            most = std::max(most, alive);
        }
    }
    troubles = 0;
    for (int i = 0; i < 100; ++i) Step();
    for (const auto& each : Game.FindAll<Goblin>(Inactive::Included))
        if (each) each->Object().Destroy();
    Step();
    EXPECT_GT(most, 50) << "there was no chaos";
    EXPECT_EQ(alive, 0);
    EXPECT_EQ(running, 0);
    known.clear();
}

}  // namespace kestrova

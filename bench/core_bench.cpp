// Costs of objects, events and routines, each beside plain C++ code that does the same work.
#include "engine/core.h"

#include <benchmark/benchmark.h>

namespace kestrova {
namespace {

constexpr int Many = 10'000;

struct Counter : Component {
    int Value = 0;
};
struct Ticker : Counter {
    void Frame() override { ++Value; }
};

// ---- handles ----------------------------------------------------------------------------------------------------

void UseAPointer(benchmark::State& state) {
    Engine game;
    Counter* target = &CreateObject("A")->Add<Counter>();
    for ([[maybe_unused]] auto _ : state) {
        benchmark::DoNotOptimize(target);
        ++target->Value;
    }
}
BENCHMARK(UseAPointer);

void UseAHandle(benchmark::State& state) {
    Engine game;
    Handle<Counter> target = CreateObject("A")->Add<Counter>();
    for ([[maybe_unused]] auto _ : state) {
        benchmark::DoNotOptimize(target);
        ++target->Value;
    }
}
BENCHMARK(UseAHandle);

// ---- events -----------------------------------------------------------------------------------------------------

void CallTenFunctions(benchmark::State& state) {
    int sum = 0;
    const std::vector<std::function<void(int)>> functions(10, [&sum](int value) { sum += value; });
    for ([[maybe_unused]] auto _ : state)
        for (const auto& each : functions) each(1);
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(CallTenFunctions);

void RaiseToTenHandlers(benchmark::State& state) {
    int sum = 0;
    Event<int> event;
    Connection connection;
    for (int i = 0; i < 10; ++i) connection += event.Connect([&sum](int value) { sum += value; });
    for ([[maybe_unused]] auto _ : state) event.Raise(1);
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(RaiseToTenHandlers);

// ---- frames -----------------------------------------------------------------------------------------------------

void TenThousandVirtualCalls(benchmark::State& state) {
    Engine game;
    const auto object = CreateObject("A");
    std::vector<Component*> all;
    for (int i = 0; i < Many; ++i) all.push_back(&object->Add<Ticker>());
    for ([[maybe_unused]] auto _ : state)
        for (Component* each : all) each->Frame();
}
BENCHMARK(TenThousandVirtualCalls)->Unit(benchmark::kMicrosecond);

template <class T>
void FrameOfTenThousand(benchmark::State& state) {
    Engine game;
    for (int i = 0; i < Many; ++i) CreateObject("A")->Add<T>();
    game.RunFrame(0.016);
    for ([[maybe_unused]] auto _ : state) game.RunFrame(0.016);
}
BENCHMARK(FrameOfTenThousand<Ticker>)->Unit(benchmark::kMicrosecond);
// Without a Frame hook there is no cost.
BENCHMARK(FrameOfTenThousand<Counter>)->Unit(benchmark::kMicrosecond);

// ---- routines ---------------------------------------------------------------------------------------------------

void CompareTenThousandTimes(benchmark::State& state) {
    const std::vector<double> due(Many, 1e9);
    double now = 0;
    for ([[maybe_unused]] auto _ : state) {
        now += 0.016;
        benchmark::DoNotOptimize(std::ranges::count_if(due, [now](double time) { return time <= now; }));
    }
}
BENCHMARK(CompareTenThousandTimes)->Unit(benchmark::kMicrosecond);

void TenThousandRoutines(benchmark::State& state, Routine (*routine)()) {
    Engine game;
    auto& host = CreateObject("A")->Add<Counter>();
    for (int i = 0; i < Many; ++i) host.StartRoutine(routine());
    for ([[maybe_unused]] auto _ : state) game.RunFrame(0.016);
}
BENCHMARK_CAPTURE(TenThousandRoutines, that wait, []() -> Routine {
    co_await Seconds(1e9);
})->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(TenThousandRoutines, that go on in each frame, []() -> Routine {
    for (;;) co_await NextFrame();
})->Unit(benchmark::kMicrosecond);

// ---- objects ----------------------------------------------------------------------------------------------------

/// Allocates as much memory as objects with one component, in as many pieces.
void AllocateAHundredPairs(benchmark::State& state) {
    struct Plain {
        char Body[sizeof(SceneObject)];
        std::unique_ptr<Counter> Part;
    };
    Engine game;
    for ([[maybe_unused]] auto _ : state) {
        std::vector<std::unique_ptr<Plain>> all;
        for (int i = 0; i < 100; ++i)
            all.push_back(std::make_unique<Plain>(Plain{{}, std::make_unique<Counter>()}));
        benchmark::DoNotOptimize(all.data());
    }
}
BENCHMARK(AllocateAHundredPairs)->Unit(benchmark::kMicrosecond);

void MakeAndDestroyAHundredObjects(benchmark::State& state) {
    const ComponentTemplate part{.Type = &TypeOf<Counter>()};
    const ObjectTemplate squad{
        .Name = "Squad",
        .Components = {part},
        .Children = std::vector<ObjectTemplate>(99, {.Name = "A", .Components = {part}})};
    Engine game;
    for ([[maybe_unused]] auto _ : state) {
        Instantiate(squad)->Destroy();
        game.RunFrame(0.016);
    }
}
BENCHMARK(MakeAndDestroyAHundredObjects)->Unit(benchmark::kMicrosecond);

/// Moves the root of a skeleton: 60 bones, ten levels deep, get new world positions.
void MoveASkeleton(benchmark::State& state) {
    Engine game;
    const auto root = CreateObject("Root");
    std::vector<Handle<SceneObject>> bones{root};
    for (std::size_t i = 0; i < 60; ++i) bones.push_back(CreateObject("Bone", bones[i / 6 * 6]));
    float x = 0;
    for ([[maybe_unused]] auto _ : state) {
        root->SetLocalPosition({x += 1, 0, 0});
        for (const auto& each : bones) benchmark::DoNotOptimize(each->World());
    }
}
BENCHMARK(MoveASkeleton);

}  // namespace
}  // namespace kestrova

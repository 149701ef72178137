// Costs of animation, physics, tweens and sounds. Most have a plain loop beside them that shows the least possible
// cost.
#include "engine/animation/animation.h"
#include "engine/animation/animation_file.h"
#include "engine/animation/animator.h"
#include "engine/audio/audio_library.h"
#include "engine/physics/physics.h"
#include "engine/templates/templates.h"
#include "engine/tween/tween.h"
#include "foundation/assets.h"
#include "foundation/random.h"

#include <benchmark/benchmark.h>

namespace kestrova {

namespace {

constexpr double FrameTime = 1 / 60.;

using Objects = std::vector<Handle<SceneObject>>;

void CollectBones(SceneObject& object, Objects& bones) {
    if (object.Name.starts_with("Trooper_")) bones.push_back(object);
    for (SceneObject* each : object.Children()) CollectBones(*each, bones);
}
void ReadPoses(const Objects& bones) {
    for (const auto& each : bones) benchmark::DoNotOptimize(each->World());
}

/// Twenty running and shooting soldiers, including the world positions of all bones.
void RunningSoldiers(benchmark::State& state) {
    Engine engine;
    const Templates templates;
    const Animation animation;
    std::vector<Handle<Animator>> soldiers;
    Objects bones;
    for (int i = 0; i < 20; ++i) {
        soldiers.push_back(Template{"trooper"}.Create()->Get<Animator>());
        soldiers.back()->SetTrigger("moveForward");
        soldiers.back()->SetFloat("speed", 0.3f);
        CollectBones(soldiers.back()->Object(), bones);
    }
    int frame = 0;
    for (auto _ : state) {
        if (++frame % 60 == 0)
            for (std::size_t i = 0; i < soldiers.size(); i += 3) soldiers[i]->SetTrigger("attack");
        engine.RunFrame(FrameTime);
        ReadPoses(bones);
    }
}

/// For comparison: the same bones turned by a plain loop.
void PlainlyTurnedBones(benchmark::State& state) {
    Engine engine;
    const Templates templates;
    Objects bones;
    for (int i = 0; i < 20; ++i) CollectBones(*Template{"trooper"}.Create(), bones);
    float angle = 0;
    for (auto _ : state) {
        angle += 0.01f;
        engine.RunFrame(FrameTime);
        for (const auto& each : bones) each->SetLocalRotation(glm::angleAxis(angle, glm::vec3(0, 1, 0)));
        ReadPoses(bones);
    }
}

void EmptyFrame(benchmark::State& state) {
    Engine engine;
    for (auto _ : state) engine.RunFrame(FrameTime);
}

/// Three hundred crates on a field of 60 by 60 units.
void AddCrates(Random& random) {
    for (int i = 0; i < 300; ++i) {
        const auto crate = CreateObject("Crate");
        crate->SetPosition({random.Range(-30.f, 30.f), 0.5f, random.Range(-30.f, 30.f)});
        crate->Add<BoxCollider>();
    }
}

void RayThroughCrates(benchmark::State& state) {
    const Engine engine;
    Random random(1);
    AddCrates(random);
    for (auto _ : state)
        benchmark::DoNotOptimize(Physics::Cast({{-40, 0.5f, random.Range(-30.f, 30.f)}, {1, 0, 0.1f}}));
}

/// For comparison: testing every crate's box, without a tree.
void RayAgainstEachCrate(benchmark::State& state) {
    const Engine engine;
    Random random(1);
    AddCrates(random);
    const auto crates = engine.FindAll<BoxCollider>();
    for (auto _ : state) {
        const glm::vec3 from{-40, 0.5f, random.Range(-30.f, 30.f)}, along{1, 0, 0.1f};
        for (const auto& each : crates) {
            const Bounds box = each->WorldBounds();
            const glm::vec3 near = (box.Min - from) / along, far = (box.Max - from) / along;
            benchmark::DoNotOptimize(near.x < far.z && near.z < far.x);
        }
    }
}

void FiftyTweens(benchmark::State& state) {
    Engine engine;
    const TweenStep step;
    for (int i = 0; i < 50; ++i) {
        const auto object = CreateObject("Card");
        Tweens::Move(*object, {1, 2, 3}, {.Time = 1e9f});
    }
    for (auto _ : state) engine.RunFrame(FrameTime);
}

void LoadedSoldierFile(benchmark::State& state) {
    const auto file = Assets::File("animation/soldier.json");
    for (auto _ : state) benchmark::DoNotOptimize(LoadStateMachine(file));
}

/// For comparison: only reading the text of the file.
void ReadSoldierFile(benchmark::State& state) {
    const auto file = Assets::File("animation/soldier.json");
    for (auto _ : state) benchmark::DoNotOptimize(ReadTextFile(file));
}

void RifleSound(benchmark::State& state) {
    const AudioLibrary library = LoadAudio();
    for (auto _ : state) benchmark::DoNotOptimize(Synthesise(library.Sounds.at("AssaultRifle")));
}

void HalfAMinuteOfMusic(benchmark::State& state) {
    const AudioLibrary library = LoadAudio();
    for (auto _ : state)
        benchmark::DoNotOptimize(Synthesise(library.Music.at("Battle"), library.Instruments, {}));
}

BENCHMARK(EmptyFrame)->Unit(benchmark::kMicrosecond);
BENCHMARK(RunningSoldiers)->Unit(benchmark::kMicrosecond);
BENCHMARK(PlainlyTurnedBones)->Unit(benchmark::kMicrosecond);
BENCHMARK(RayThroughCrates)->Unit(benchmark::kMicrosecond);
BENCHMARK(RayAgainstEachCrate)->Unit(benchmark::kMicrosecond);
BENCHMARK(FiftyTweens)->Unit(benchmark::kMicrosecond);
BENCHMARK(LoadedSoldierFile)->Unit(benchmark::kMicrosecond);
BENCHMARK(ReadSoldierFile)->Unit(benchmark::kMicrosecond);
BENCHMARK(RifleSound)->Unit(benchmark::kMillisecond);
BENCHMARK(HalfAMinuteOfMusic)->Unit(benchmark::kMillisecond);

}  // namespace

}  // namespace kestrova

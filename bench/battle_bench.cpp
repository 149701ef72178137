// How fast a battle of twelve soldiers can be played without drawing.
#include "battle/field/battle_visualizer.h"
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "engine/animation/animation.h"
#include "engine/input/gestures.h"
#include "engine/render/rendering.h"
#include "engine/tween/tween.h"
#include "foundation/json/json.h"
#include "local_server/battle/simulation.h"
#include "model/game_context.h"
#include "platform/platform.h"
#include "tests/battle/random_battle.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace kestrova::battle {
namespace {

constexpr double frame = 1 / 60.0, unseenFrame = 1 / 15.0;

/// A fought battle and the scene that plays its log.
struct Stage {
    Stage() {
        EngineLog::SetCapture([](std::string_view, std::string_view, LogKind) {});
        configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
        Random random(4);
        BattleInfo info = MakeRandomBattle(random, GameConfigProvider(), 20);
        const auto data = std::make_shared<model::BattleData>();
        const auto before = New(FromJson<BattleInfo>(ToJson(info)));
        data->SimulationInfo =
            New(SimulationInfo{0, before, local_server::FightWave(info, GameConfigProvider(), 4).Log});
        Shown = std::make_shared<Battle>(data, model::BattlePlaybackType::Replay);
        Game.LoadScene("MultiwaveDesert");
        Game.RunFrame(frame);
    }
    void RunUntilItBegins() {
        while (!Shown->IsRunning) Game.RunFrame(frame);
    }

    Engine Game;
    Platform ThisPlatform{std::filesystem::temp_directory_path() / "kestrova-bench"};
    Templates Authored;
    Input Fingers;
    Ui Widgets;
    Gestures AllGestures;
    TweenStep Tweens;
    Animation Figures;
    Physics World;
    Rendering Picture;  // without a graphics card nothing is drawn
    std::shared_ptr<Battle> Shown;
    GameContext::Entry<std::shared_ptr<Battle>> Entry{Shown};
};

void BattlePlayedUnseen(benchmark::State& state) {
    double played = 0;
    for ([[maybe_unused]] auto _ : state) {
        state.PauseTiming();
        auto stage = std::make_unique<Stage>();
        stage->RunUntilItBegins();
        state.ResumeTiming();
        const double start = GameClock().Now;
        while (stage->Shown->IsRunning) stage->Game.RunFrame(unseenFrame);
        played += GameClock().Now - start;
        state.PauseTiming();
        stage.reset();
        state.ResumeTiming();
    }
    state.counters["times real time"] = benchmark::Counter(played, benchmark::Counter::kIsRate);
}
BENCHMARK(BattlePlayedUnseen)->Iterations(10)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace kestrova::battle

// What a battle of twelve soldiers costs the game itself, in every place, and how fast one can be played unseen.
#include "battle/field/battle_visualizer.h"
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "engine/animation/animation.h"
#include "engine/input/gestures.h"
#include "engine/render/rendering.h"
#include "engine/tween/tween.h"
#include "foundation/battle/disposition.h"
#include "foundation/collections.h"
#include "foundation/game/conversions.h"
#include "foundation/json/json.h"
#include "local_server/battle/simulation.h"
#include "local_server/soldiers.h"
#include "model/game_context.h"
#include "platform/platform.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace kestrova::battle {
namespace {

constexpr double frame = 1 / 60.0, unseenFrame = 1 / 15.0;

/// Takes everything and draws nothing.
class SilentCard : public GraphicsCard {
public:
    void Draw(const RenderPass& pass) override { benchmark::DoNotOptimize(pass.Data.Rows.data()); }
    void Draw(Ui&, std::size_t, std::size_t) override {}
    Image Read(const Texture*, glm::ivec2) override { return {}; }
};

BattleInfo SixAgainstSix() {
    const GameConfigProvider rules;
    Random random(4);
    BattleInfo info;
    for (const Camp camp : {Camp::Attacker, Camp::Defender}) {
        SquadInfo::Soldiers soldiers;
        for (int id = 1; id <= SquadInfo::SoldiersLimit; ++id) {
            const SoldierClass any = *SelectRandom(GetPlayerRegularSoldierClasses(), random);
            soldiers.push_back(local_server::ToSoldierInfo(
                *local_server::DrawSoldier(any, SoldierGrade::Common, 20, id, random, rules), camp, rules));
        }
        info.PlaceSquad(SquadInfo::Make("", camp, 0, 0), soldiers, DefaultDispositionManager());
    }
    return info;
}

/// A battle that has been fought, and a scene that shows it.
struct Stage {
    explicit Stage(const std::string& place) {
        EngineLog::SetCapture([](std::string_view, std::string_view, LogKind) {});
        configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
        BattleInfo info = SixAgainstSix();
        const auto data = std::make_shared<model::BattleData>();
        const auto before = New(FromJson<BattleInfo>(ToJson(info)));
        data->SimulationInfo =
            New(SimulationInfo{0, before, local_server::FightWave(info, GameConfigProvider(), 4).Log});
        Shown = std::make_shared<Battle>(data, model::BattlePlaybackType::Replay);
        Game.LoadScene(place);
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
    Rendering Picture{std::make_unique<SilentCard>()};
    std::shared_ptr<Battle> Shown;
    GameContext::Entry<std::shared_ptr<Battle>> Entry{Shown};
};

void BattleFrame(benchmark::State& state) {
    const auto place = SceneName(state.range(0));
    Stage stage{EnumName(place)};
    state.SetLabel(EnumName(place));
    stage.RunUntilItBegins();
    int draws = 0;
    for ([[maybe_unused]] auto _ : state) {
        stage.Game.RunFrame(frame);
        draws = std::max(draws, stage.Picture.Counted().DrawCalls);
    }
    state.counters["most draw calls"] = draws;
}
BENCHMARK(BattleFrame)->Apply([](auto* each) {
    for (const BattleLocationName place : EnumValues<BattleLocationName>()) each->Arg(int(ToScene(place)));
}) -> Iterations(300) -> Unit(benchmark::kMillisecond);

void BattlePlayedUnseen(benchmark::State& state) {
    double played = 0;
    for ([[maybe_unused]] auto _ : state) {
        state.PauseTiming();
        auto stage = std::make_unique<Stage>("MultiwaveDesert");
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
BENCHMARK(BattlePlayedUnseen)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace kestrova::battle

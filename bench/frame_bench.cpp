// Processor time of a frame without the graphics driver.
#include "battle/battle.h"
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "engine/animation/animation.h"
#include "engine/input/gestures.h"
#include "engine/render/rendering.h"
#include "engine/templates/templates.h"
#include "engine/tween/tween.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "foundation/json/json.h"
#include "local_server/battle/simulation.h"
#include "model/game_context.h"
#include "platform/platform.h"
#include "scene/slots/soldier_slot.h"
#include "scene/soldiers/soldier_assembler.h"
#include "tests/battle/random_battle.h"
#include "ui/controls/visible_checker.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace kestrova {
namespace {

/// A graphics card that accepts everything and draws nothing.
class SilentCard : public GraphicsCard {
public:
    void Draw(const RenderPass& pass) override { benchmark::DoNotOptimize(pass.Data.Rows.data()); }
    void Draw(Ui&, std::size_t, std::size_t) override {}
    Image Read(const Texture*, glm::ivec2) override { return {}; }
};

struct WholeEngine {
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
};

model::AbstractSoldierData SoldierOf(int number) {
    constexpr int faces = 8, hats = 8;
    model::AbstractSoldierData soldier{.Id = number, .Grade = SoldierGrade(number % 5)};
    soldier.Genome.FaceIdentity.Race = Race(number % 3);
    soldier.Genome.FaceIdentity.FaceId = number % faces;
    soldier.Genome.HatId = number % hats;
    return soldier;
}

/// Soldiers fill all slots of the base; those without a slot stand in front.
void BaseWith20Soldiers(benchmark::State& state) {
    WholeEngine engine;
    engine.Game.LoadScene("MilitaryBase");
    engine.Game.RunFrame(0.016);
    int soldiers = 0;
    for (const Handle<scene::SoldierSlot>& slot : engine.Game.FindAll<scene::SoldierSlot>())
        if (soldiers < 20 && !slot->IsLocked()) slot->SetSoldier(SoldierOf(++soldiers));
    while (soldiers < 20) {
        const Handle<SceneObject> pivot = CreateObject("Pivot");
        pivot->SetPosition({float(soldiers % 7) * 0.4f - 2.3f, 0, -1.6f});
        SoldierAssembler::CreateAnimatedSoldier(SoldierOf(++soldiers), *pivot);
    }
    for (int i = 0; i < 60; ++i) engine.Game.RunFrame(0.016);
    for ([[maybe_unused]] auto _ : state) engine.Game.RunFrame(0.016);
    state.counters["draw calls"] = engine.Picture.LastCounts().DrawCalls;
    state.counters["things seen"] = engine.Picture.LastCounts().Seen;
}
BENCHMARK(BaseWith20Soldiers)->Unit(benchmark::kMillisecond);

/// Six against six in the place with that index, from the first shot to the last.
void BattleOf12(benchmark::State& state) {
    static const std::vector<std::string> places{"London",
                                                 "Paris",
                                                 "NewYork",
                                                 "Mexico",
                                                 "Tokyo",
                                                 "MultiwaveDesert",
                                                 "MultiwaveJungle",
                                                 "MultiwaveHelicarrier",
                                                 "MultiwaveHelicarrierChristmas",
                                                 "MultiwaveHelicarrierSpringFestival"};
    const std::string& place = places.at(std::size_t(state.range(0)));
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(11);
    BattleInfo info = MakeRandomBattle(random, GameConfigProvider(), 20);
    const auto data = std::make_shared<model::BattleData>();
    const auto before = New(FromJson<BattleInfo>(ToJson(info)));
    data->SimulationInfo =
        New(SimulationInfo{0, before, local_server::FightWave(info, GameConfigProvider(), 7).Log});
    auto battle = std::make_shared<battle::Battle>(data, model::BattlePlaybackType::Replay);
    const GameContext::Entry<std::shared_ptr<battle::Battle>> entry(battle);
    WholeEngine engine;
    engine.Game.LoadScene(place);
    for (int i = 0; i < 180; ++i) engine.Game.RunFrame(0.016);
    int most = 0;
    double all = 0, over = 0;
    for ([[maybe_unused]] auto _ : state) {
        engine.Game.RunFrame(0.016);
        all += engine.Picture.LastCounts().DrawCalls;
        over += engine.Picture.LastCounts().DrawCalls > 65;
        most = std::max(most, int(engine.Picture.LastCounts().DrawCalls));
    }
    state.SetLabel(place);
    state.counters["draw calls"] = all / double(state.iterations());
    state.counters["most"] = most;
    state.counters["frames over 65"] = over;
}
BENCHMARK(BattleOf12)->DenseRange(0, 9)->Iterations(2500)->Unit(benchmark::kMillisecond);

/// A thousand widgets, 400 of them texts.
struct ManyWidgets : WholeEngine {
    ManyWidgets() {
        const Handle<SceneObject> root = CreateObject("UI");
        root->Add<UiRoot>();
        for (int i = 0; i < 600; ++i) {
            auto& sprite =
                CreateObject("Sprite", root)->Add<Sprite>([](Sprite& each) { each.Image = "IconStar"; });
            sprite.Object().SetLocalPosition({float(i % 30) * 40 - 600, float(i / 30) * 30 - 300, 0});
        }
        for (int i = 0; i < 400; ++i)
            Labels.push_back(
                &CreateObject("Label", root)->Add<Label>([](Label& each) { each.Text = "1,234"; }));
        Game.RunFrame(0.016);
    }
    std::vector<Handle<Label>> Labels;
};

void WidgetsUnchanged(benchmark::State& state) {
    ManyWidgets engine;
    for ([[maybe_unused]] auto _ : state) engine.Game.RunFrame(0.016);
}
BENCHMARK(WidgetsUnchanged)->Unit(benchmark::kMillisecond);

void WidgetsAllChanged(benchmark::State& state) {
    ManyWidgets engine;
    int frame = 0;
    for ([[maybe_unused]] auto _ : state) {
        ++frame;
        for (const Handle<Label>& label : engine.Labels) {
            label->Text = std::to_string(1000 + frame % 50);
            label->Object().SetLocalPosition({float(frame % 100), 0, 0});
        }
        engine.Game.RunFrame(0.016);
    }
}
BENCHMARK(WidgetsAllChanged)->Unit(benchmark::kMillisecond);

void MakeCard(ui::VisibleChecker& cell) {
    const Handle<SceneObject> card = CreateObject("Card", cell.Object());
    card->Add<Sprite>([](Sprite& each) { each.Image = "inset"; });
    CreateObject("Icon", card)->Add<Sprite>([](Sprite& each) { each.Image = "IconStar"; });
    for (const char* text : {"Sergeant Miller", "Level 7", "1,234"})
        CreateObject("Text", card)->Add<Label>([&](Label& each) { each.Text = text; });
    cell.Child = card;
}

/// A list of cards of which about seven are visible. Each has a frame, an icon and three texts, created when it is
/// first visible, as in the game.
void ListOfCards(benchmark::State& state) {
    WholeEngine engine;
    const Handle<SceneObject> root = CreateObject("UI");
    root->Add<UiRoot>();
    const Handle<SceneObject> list = CreateObject("List", root);
    list->Add<Panel>([](Panel& panel) {
        panel.Clip = Clipping::Hard;
        panel.ClipSize = {600, 700};
    });
    const Handle<SceneObject> rows = CreateObject("Rows", list);
    Grid& grid = rows->Add<Grid>([](Grid& each) {
        each.Cell = {600, 100};
        each.PerLine = 1;
    });
    ui::FillWhenSeen(grid, *rows, Template{"troopers_list_cell"}, int(state.range(0)),
                     [](ui::VisibleChecker& cell, int) {
                         if (!cell.Child) MakeCard(cell);
                     });
    ScrollView& view = list->Add<ScrollView>([](ScrollView& each) { each.IsVertical = true; });
    engine.Game.RunFrame(0.016);
    view.ResetPosition();
    for (int i = 0; i < 10; ++i) engine.Game.RunFrame(0.016);
    float way = 0;
    for ([[maybe_unused]] auto _ : state) {
        if (state.range(1)) view.JumpTo(way = std::fmod(way + 0.001f, 1.f));
        engine.Game.RunFrame(0.016);
    }
    state.SetLabel(state.range(1) ? "scrolled" : "unchanged");
}
BENCHMARK(ListOfCards)
    ->Args({200, 0})
    ->Args({200, 1})
    ->Args({1000, 0})
    ->Args({5000, 0})
    ->Args({5000, 1})
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace kestrova

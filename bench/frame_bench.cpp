// What a frame costs the game itself: everything but the graphics driver.
#include "engine/animation/animation.h"
#include "engine/input/gestures.h"
#include "engine/render/rendering.h"
#include "engine/templates/templates.h"
#include "engine/tween/tween.h"

#include <benchmark/benchmark.h>

namespace kestrova {
namespace {

/// Takes everything and draws nothing.
class SilentCard : public GraphicsCard {
public:
    void Draw(const RenderPass& pass) override { benchmark::DoNotOptimize(pass.Data.Rows.data()); }
    void Draw(Ui&, std::size_t, std::size_t) override {}
    Image Read(const Texture*, glm::ivec2) override { return {}; }
};

struct WholeEngine {
    Engine Game;
    Templates Authored;
    Input Fingers;
    Ui Widgets;
    Gestures AllGestures;
    TweenStep Tweens;
    Animation Figures;
    Physics World;
    Rendering Picture{std::make_unique<SilentCard>()};
};

void BaseWith20Soldiers(benchmark::State& state) {
    WholeEngine engine;
    engine.Game.LoadScene("MilitaryBase");
    engine.Game.RunFrame(0.016);
    for (int i = 0; i < 14; ++i)
        Template{"soldier"}.CreateAt(
            {.Position = {float(i % 7) * 0.5f - 1.5f, 0, -2.f + 0.4f * float(i / 7)}});
    for (int i = 0; i < 60; ++i) engine.Game.RunFrame(0.016);
    for ([[maybe_unused]] auto _ : state) engine.Game.RunFrame(0.016);
    state.counters["draw calls"] = engine.Picture.Counted().DrawCalls;
}
BENCHMARK(BaseWith20Soldiers)->Unit(benchmark::kMillisecond);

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

}  // namespace
}  // namespace kestrova

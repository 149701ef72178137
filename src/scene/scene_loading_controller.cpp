#include "scene/scene_loading_controller.h"

#include "analytics/analytic_events.h"
#include "engine/audio/audio.h"
#include "engine/templates/register_component.h"
#include "engine/templates/templates.h"
#include "foundation/assets.h"
#include "foundation/format.h"
#include "foundation/logger.h"
#include "ui/overlays/loading_screen.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::scene {

REGISTER_COMPONENT(SceneLoadingController)

void SceneLoadingController::Created() {
    Listen(Engine::Get().SceneLoaded, [this](const std::string& name) {
        const SceneName scene = LoadedScene();
        Logger::Log(Format("Level with index {0} was loaded", int(scene)));
        Assets::ReleaseUnused();
        if (scene == SceneName::Empty) return;
        AnalyticLogger::LogSceneLoaded(name);
        ui::AudioController::UpdateMusicAfterSceneLoaded(scene);
    });
}

SceneName SceneLoadingController::LoadedScene() const {
    const std::string& name = Engine::Get().SceneName();
    if (const auto scene = FindEnum<SceneName>(name)) return *scene;
    Logger::LogWarning(
        Format("Scene {0} is not defined in the enumeration. Setting Unknown scene value", name));
    return SceneName::Unknown;
}

bool SceneLoadingController::IsStartScene() const {
    const SceneName scene = LoadedScene();
    return scene == SceneName::Start || scene == SceneName::DebugStart || scene == SceneName::Unknown;
}

void SceneLoadingController::LoadScene(SceneName scene) {
    Logger::Log("Loading level " + EnumName(scene));
    ui::LoadingScreen::Instance()->Show();
    ui::AudioController::UpdateMusicBeforeSceneLoad(LoadedScene(), scene);
    loading_.Stop();
    loading_ = StartRoutine(SwitchScene(scene));
}

void SceneLoadingController::Preload(SceneName scene) {
    ObjectTemplate asleep = Templates::Get().Find(EnumName(scene));
    asleep.IsActive = false;
    expected_ = Instantiate(asleep, Object());
}

Routine SceneLoadingController::Load(std::string scene) {
    co_await Engine::Get().LoadScene(scene);
    co_await NextFrame();
}

Routine SceneLoadingController::SwitchScene(SceneName scene) {
    const Handle<ui::LoadingScreen> screen = ui::LoadingScreen::Instance();
    std::string problem;
    co_await Frames(3);
    try {
        co_await Load(EnumName(SceneName::Empty));
        // The preloaded assets stay in memory until the next scene is loaded.
        if (expected_) expected_->Destroy();
        co_await Load(EnumName(scene));
    } catch (const Error& error) { problem = error.what(); }
    if (!problem.empty()) {  // the loading screen must not stay open after an error
        screen->Hide();
        throw InvalidOperationError("There is no way to " + EnumName(scene) + ": " + problem);
    }
    co_await screen->FinishLoadingBar();
    // The music of some films takes longer to compose than their scenes to load.
    const double latest = GameClock().RealNow + 2;
    co_await Until([latest] { return !Audio::Get().IsPreparing() || GameClock().RealNow >= latest; });
    screen->Hide();
    SceneLoaded.Raise();
}

}  // namespace kestrova::scene

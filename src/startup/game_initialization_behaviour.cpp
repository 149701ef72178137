#include "startup/game_initialization_behaviour.h"

#include "analytics/analytic_events.h"
#include "configuration/feature_configuration.h"
#include "engine/fast_forward.h"
#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "foundation/assets.h"
#include "foundation/constants.h"
#include "foundation/game/scene_name.h"
#include "platform/platform.h"
#include "scene/scene_loading_controller.h"
#include "startup/android/expansion_file.h"
#include "startup/android/permission_granter.h"
#include "ui/text/loc.h"

namespace kestrova::startup {

REGISTER_COMPONENT(GameInitializationBehaviour)

/// Sets the language that the player has chosen, otherwise the device's language if the game supports it.
static void SelectLanguage() {
    const std::string chosen =
        Platform::Get().Preferences->GetString(Constants::PlayerPrefsKeys::CURRENT_LANGUAGE);
    const std::string& own = Platform::Get().Device.Language;
    if (!chosen.empty()) ui::Loc::SetLanguage(chosen);
    else if (std::ranges::count(ui::Loc::Languages, own) > 0) ui::Loc::SetLanguage(own);
}

void GameInitializationBehaviour::FirstFrame() {
    Splash->Alpha = 0;
    StartRoutine(Begin());
}

Routine GameInitializationBehaviour::Begin() {
    const FastForward haste;
    co_await WaitForExpansionFile();
    if (Platform::Get().Android) AnalyticLogger::LogGameInitializationStep("android_obb_initialized");
    SelectLanguage();
    AnalyticLogger::LogGameInitializationStep("show_start_splash");
    // Fade in real time, because the first frames are slow: they load all sprites into the graphics card.
    FadeTo(*Splash, 1, {.Time = FADE_INTERVAL, .IsRealTime = true});
    const Wait faded = RealSeconds(FADE_INTERVAL);
    co_await NextFrame();  // draws the splash before the preloading begins
    scene::SceneLoadingController::Instance()->Preload(SceneName::MilitaryBase);
    co_await faded;
    co_await InitializeComponents();
    AnalyticLogger::LogGameInitializationStep("load_start_scene");
    const bool isPreview = DebugConfiguration::IsEnableBattleScenesDebugPreview;
    Engine::Get().LoadScene(EnumName(isPreview ? SceneName::DebugStart : SceneName::Start));
}

Routine GameInitializationBehaviour::InitializeComponents() {
    AnalyticLogger::LogGameInitializationStep("start_game_components_initialization");
    if (!Assets::Exists("configuration/AppConfiguration.json"))
        co_await PermissionGranter::AskAtStart(platform::AndroidPermission::WRITE_EXTERNAL_STORAGE);
    const auto components = Object().GetAllBelow<IGameInitComponent>();
    for (const auto& component : components) component->Initialize();
    AnalyticLogger::LogGameInitializationStep("game_components_initialized");
    co_await EndOfFrame();
    co_await EndOfFrame();
    co_await Until([components] {
        return std::ranges::all_of(components, [](const auto& each) { return each->IsInitialized(); });
    });
}

}  // namespace kestrova::startup

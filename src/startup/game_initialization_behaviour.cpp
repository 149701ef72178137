#include "startup/game_initialization_behaviour.h"

#include "analytics/analytic_events.h"
#include "configuration/feature_configuration.h"
#include "engine/haste.h"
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

/// The one that he has chosen, else that of his machine, if the game knows it.
static void SpeakThePlayersLanguage() {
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
    const Haste haste;
    co_await WaitForExpansionFile();
    if (Platform::Get().Android) AnalyticLogger::LogGameInitializationStep("android_obb_initialized");
    SpeakThePlayersLanguage();
    AnalyticLogger::LogGameInitializationStep("show_start_splash");
    // Its first pictures take long, since the card gets all sprites.
    FadeTo(*Splash, 1, {.Time = FADE_INTERVAL, .IsRealTime = true});
    const Wait faded = RealSeconds(FADE_INTERVAL);
    co_await NextFrame();  // the splash comes first
    scene::SceneLoadingController::Instance()->Expect(SceneName::MilitaryBase);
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

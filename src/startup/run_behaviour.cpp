#include "startup/run_behaviour.h"

#include "analytics/analytic_events.h"
#include "engine/templates/register_component.h"
#include "scene/scene_loading_controller.h"
#include "startup/game.h"
#include "startup/game_services.h"
#include "startup/unauthorized_location.h"

namespace kestrova::startup {

REGISTER_COMPONENT(RunBehaviour)

void RunBehaviour::Created() {
    if (!scene::SceneLoadingController::Instance()->IsStartScene())
        throw InvalidOperationError(
            "Can't start application not from the start scene without emulator. Please use emulator.");
    AnalyticLogger::LogGameInitializationStep("initialize_environment");
    GameServices& services = GameServices::Get();
    // Only the first game must load the stored configurations. Later ones find them in memory.
    if (!services.GameConfiguration.IsReadyToUse()) services.GameConfiguration.UseStoredOrEmbedded();
    if (!services.ServerConfiguration.IsReadyToUse()) services.ServerConfiguration.UseStoredOrEmbedded();
    AnalyticLogger::LogGameInitializationStep("initialize_networking");
    Game& game = services.StartGame();
    game.ChangeLocation(std::make_unique<UnauthorizedLocation>(game));
}

}  // namespace kestrova::startup

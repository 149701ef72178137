#include "startup/authorization/social_network_initialization.h"

#include "analytics/analytic_events.h"
#include "engine/templates/register_component.h"
#include "foundation/format.h"
#include "foundation/logger.h"
#include "model/social/social_connections.h"
#include "platform/platform.h"

namespace kestrova::startup {

REGISTER_COMPONENT(SocialNetworkInitialization)

void SocialNetworkInitialization::Initialize() {
    if (!model::SocialConnections::IsSocialNetworkAvailable(Network)) return End();
    StartRoutine(EndAfterTimeout());
    Platform::Get()
        .SocialNetwork(EnumName(Network))
        .Initialize([self = Handle(*this), network = Network](const std::string& problem) {
            if (!problem.empty())
                Logger::LogError(Format("{0} init failed with message : {1}.", network, problem),
                                 DebugGroup::SOCIAL);
            if (self) self->End();  // also after a failure: the game then starts without this network
        });
}

/// Ends the initialization after a timeout, because the game can start without this network.
Routine SocialNetworkInitialization::EndAfterTimeout() {
    constexpr double patience = 10;
    co_await Seconds(patience);
    End();
}

void SocialNetworkInitialization::End() {
    if (std::exchange(isInitialized_, true) || StepName.empty()) return;
    AnalyticLogger::LogGameInitializationStep(StepName);
}

}  // namespace kestrova::startup

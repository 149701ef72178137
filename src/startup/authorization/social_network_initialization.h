#pragma once

#include "foundation/game/social_network_name.h"
#include "startup/game_initialization_behaviour.h"

namespace kestrova::startup {

/// Initializes the SDK of a social network before the game begins. Finished at once if the network isn't available on
/// this device, and after a timeout if the SDK doesn't answer.
class SocialNetworkInitialization : public Component, public IGameInitComponent {
    COMPONENT(SocialNetworkInitialization, Component)
    FIELD(SocialNetworkName, Network, SocialNetworkName::Facebook)
    FIELD(std::string, StepName)  // name of this step in analytics; empty: not reported

    bool IsInitialized() const override { return isInitialized_; }
    void Initialize() override;

private:
    Routine EndAfterTimeout();
    void End();

    bool isInitialized_ = false;
};

}  // namespace kestrova::startup

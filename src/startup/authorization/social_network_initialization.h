#pragma once

#include "foundation/game/social_network_name.h"
#include "startup/game_initialization_behaviour.h"

namespace kestrova::startup {

/// Starts the kit of a social network before the game begins. One that is not offered here is ready at once; for one that
/// does not answer the game waits a while.
class SocialNetworkInitialization : public Component, public IGameInitComponent {
    COMPONENT(SocialNetworkInitialization, Component)
    FIELD(SocialNetworkName, Network, SocialNetworkName::Facebook)
    FIELD(std::string, StepName)  // as analytics hears of it; empty: it does not

    bool IsInitialized() const override { return isInitialized_; }
    void Initialize() override;

private:
    Routine LosePatience();
    void End();

    bool isInitialized_ = false;
};

}  // namespace kestrova::startup

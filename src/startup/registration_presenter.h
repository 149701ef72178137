#pragma once

#include "engine/core.h"
#include "foundation/random.h"
#include "records/authorization_events.h"

namespace kestrova::startup {

/// Registers a new player with a generated name, which he can change later.
class RegistrationPresenter : public Component {
    COMPONENT(RegistrationPresenter, Component)
    static constexpr const char* DEFAULT_PLAYER_NAME = "Player";
    static constexpr int MIN_PLAYER_NUMBER = 100'000;
    static constexpr int MAX_PLAYER_NUMBER = 999'999;

    Random Random;

    void FirstFrame() override;

private:
    void RegisterPlayer();
    void Authorization_RegistrationSucceeded();
    static void EnterMilitaryBase();
    void Authorization_RegistrationFailed(const model::AuthorizationResponseErrorEventArgs& failure);

    bool isInGDPRRegion_ = false;
};

}  // namespace kestrova::startup

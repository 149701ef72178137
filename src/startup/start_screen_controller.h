#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"
#include "records/authorization_events.h"

namespace kestrova::startup {

/// Leads the player from the start scene to his base: finds the game server, logs in, and asks for the GDPR consent if
/// necessary.
class StartScreenController : public Component {
    COMPONENT(StartScreenController, Component)
    FIELD(Handle<Button>, RetryButton)  // shown after a failed login

    void FirstFrame() override;

private:
    static void StartLogin();
    void Game_LoginSucceeded(const model::LoginSucceededEventArgs& login);
    void Game_LoginFailed(const model::AuthorizationResponseErrorEventArgs& failure);
    static void StartGame();
};

/// True if players in this device's country must agree to the use of their data (GDPR).
bool IsInGDPRRegion();

}  // namespace kestrova::startup

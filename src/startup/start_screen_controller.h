#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"
#include "records/authorization_events.h"

namespace kestrova::startup {

/// Leads the player from a new game into his base: finds the server, logs in, asks for the consent where it is due.
class StartScreenController : public Component {
    COMPONENT(StartScreenController, Component)
    FIELD(Handle<Button>, RetryButton)  // seen only when a login was refused for good

    void FirstFrame() override;

private:
    static void StartLogin();
    void Game_LoginSucceeded(const model::LoginSucceededEventArgs& login);
    void Game_LoginFailed(const model::AuthorizationFailedEventArgs& failure);
    static void StartGame();
};

/// Whether players in this device's country must agree to how their data is used.
bool IsInGDPRRegion();

}  // namespace kestrova::startup

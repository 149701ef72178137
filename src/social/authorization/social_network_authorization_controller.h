#pragma once

#include "records/authorization_events.h"
#include "networking/components/authorization_component.h"
#include "social/authorization/social_network_access.h"
#include "ui/show/progress.h"

namespace kestrova::social {

/// Logs in with the player's account in one social network, or connects the account to his army. If the account already
/// belongs to another army, the player chooses which one to keep.
class SocialNetworkAuthorizationController {
public:
    using Describe = std::function<void(networking::LoginRequestDTO&)>;
    SocialNetworkAuthorizationController(SocialNetworkName network, networking::ServerAccess& server,
                                         networking::LoginStorages storages, Describe describe);

    Event<const model::LoginSucceededEventArgs&> LoginSucceeded;
    Event<const model::AuthorizationResponseErrorEventArgs&> LoginFailed;
    Event<const model::SocialNetworkConnectEventArgs&> ConnectSuccessful;
    Event<> ConnectFailed;
    Event<const model::SocialNetworkConnectEventArgs&> RelinkSuccessful;
    Event<> RelinkFailed;
    Event<const platform::SocialNetworkError&> ErrorOccurred;
    Event<> LoggedOut;
    /// Raised when the player plays on with the army of his account in this network, instead of the army on this
    /// device.
    Event<> AccountSwitch;

    const SocialNetworkName Network;

    bool IsLoggedInSocialNetwork() const;
    bool IsAuthorizationInProgress() const { return isInProgress_; }
    bool IsInterrupted() const { return isInterrupted_; }

    void Login();
    void Connect();
    /// For a new player: call this before the registration, and Connect after it. If the game ends in between, or the
    /// registration's answer is lost, ResumeConnection connects the account.
    void PlanConnection() { SetUndecided(true); }
    /// Connects the account again if a login, a change of the scene or the end of the game has interrupted the connection.
    /// If the account belongs to another army, this repeats the question which army to keep.
    void ResumeConnection();
    void Logout();
    void LogoutWithError();  // after an error of the social network
    void ForgetRequests();   // call it before a new login, which drops pending requests
    void ForceLogout();      // for a player who has logged out outside the game

private:
    using Failure = model::AuthorizationResponseErrorEventArgs;
    bool IsUndecided() const;
    void SetUndecided(bool isUndecided);
    void RequestAccess(std::string_view deed, SocialNetworkAccessFlow::Successful successful);
    template <class Request, class Succeeded, class Failed>
    void Send(const Request& request, Succeeded succeeded, Failed failed);
    void EndRequest();
    void Login_Failed(const Failure& failure);
    void Connect_Failed(const Failure& failure);
    void Relink_Failed(const Failure& failure);
    void Relink();

    void ChooseSkipOrRelink(const Failure& conflict);
    void ChooseSwitchOrRelink(const Failure& conflict);
    void ConfirmRelink(std::function<void()> onCancel);
    /// Shows a message. When the player closes it, logs out of the network and returns to the start screen.
    void ShowErrorAndLogOut(const std::string& message);
    void ExplainCredentials(const Failure& failure);
    void LogOutAndReturnToStart();
    std::string GetNetworkText(std::string_view key, const std::string& first = {},
                               const std::string& second = {}, const std::string& third = {}) const;
    void Log(const std::string& line) const;
    void Warn(const std::string& line) const;

    platform::ISocialNetwork& kit_;
    networking::AuthorizationComponent component_;
    Describe describe_;
    SocialNetworkAccessFlow accessFlow_{kit_};
    SocialNetworkAccessData access_;
    /// Whether the last login has led to an army that isn't the one on this device.
    bool isAccountChanged_ = false;
    bool isInProgress_ = false;
    bool isInterrupted_ = false;  // a login has interrupted the connection, which must be repeated
    ui::Waiting relinking_;
    Connection answers_;
};

}  // namespace kestrova::social

#include "social/authorization/social_network_authorization_controller.h"

#include "foundation/logger.h"
#include "model/game.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "ui/popups/dialogs.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/dialogs.h"
#include "ui/show/hints.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::social {

using model::AuthorizationFailureReason;

constexpr const char* group = "Social";
constexpr const char* confirmGroup = "PopupConfirm";

SocialNetworkAuthorizationController::SocialNetworkAuthorizationController(SocialNetworkName network,
                                                                           networking::ServerAccess& server,
                                                                           networking::LoginStorages storages,
                                                                           Describe describe)
    : Network(network),
      kit_(Platform::Get().SocialNetwork(EnumName(network))),
      component_(server, storages, network),
      describe_(std::move(describe)) {}

static std::string UndecidedKey(SocialNetworkName network) { return "UndecidedAccount" + EnumName(network); }

/// True from PlanConnection or Connect until it's clear which army belongs to the account. Meanwhile the account isn't
/// used to log in, since that could load another army before the player has chosen it.
bool SocialNetworkAuthorizationController::IsUndecided() const {
    return Platform::Get().Preferences->GetBool(UndecidedKey(Network));
}
void SocialNetworkAuthorizationController::SetUndecided(bool isUndecided) {
    if (isUndecided != IsUndecided())
        Platform::Get().Preferences->SetBool(UndecidedKey(Network), isUndecided);
}

bool SocialNetworkAuthorizationController::IsLoggedInSocialNetwork() const {
    return kit_.IsLoggedIn() && !IsUndecided() && model::SocialConnections::IsSocialNetworkAvailable(Network);
}

void SocialNetworkAuthorizationController::Log(const std::string& line) const {
    Logger::Log(Format("Social Network: {0}. {1}", Network, line), DebugGroup::SOCIAL);
}
void SocialNetworkAuthorizationController::Warn(const std::string& line) const {
    Logger::LogWarning(Format("Social Network: {0}. {1}", Network, line), DebugGroup::SOCIAL);
}

/// The text with this key for this network: "FacebookSocialAccountSwitchOrRelink".
std::string SocialNetworkAuthorizationController::GetNetworkText(std::string_view key,
                                                                 const std::string& first,
                                                                 const std::string& second,
                                                                 const std::string& third) const {
    return ui::Loc::GetFormattedTranslation(group, EnumName(Network) + std::string(key),
                                            ui::EscapeMarkup(first), ui::EscapeMarkup(second),
                                            ui::EscapeMarkup(third));
}

void SocialNetworkAuthorizationController::RequestAccess(std::string_view deed,
                                                         SocialNetworkAccessFlow::Successful successful) {
    isInProgress_ = true;
    accessFlow_.Start(
        [this, successful = std::move(successful)](const SocialNetworkAccessData& access) {
            access_ = access;
            successful(access);
        },
        [this, deed](const platform::SocialNetworkError& error) {
            EndRequest();
            Warn(
                Format("An error has occurred while user try to {0} social network. Error Type: {1} "
                       "Description: {2}",
                       deed, error.Type, error.Message));
            ErrorOccurred.Raise(error);
        });
}

void SocialNetworkAuthorizationController::EndRequest() {
    isInProgress_ = false;
    relinking_.reset();
}

template <class Request, class Succeeded, class Failed>
void SocialNetworkAuthorizationController::Send(const Request& request, Succeeded succeeded, Failed failed) {
    answers_ = request->Succeeded.Once([this, succeeded](const auto& result) {
        EndRequest();
        isInterrupted_ = false;
        succeeded(result);
    });
    answers_ += request->Failed.Once([this, failed](const Failure& failure) {
        EndRequest();
        isInterrupted_ = false;
        (this->*failed)(failure);
    });
    request->Send();
}

/// A request to log in or to connect, with the proof of the player's identity: a signature from Game Center, an access
/// token from other networks.
template <class Request, class WithToken, class WithSignature>
static Ref<Request> MakeIdentifiedRequest(SocialNetworkName network, const SocialNetworkAccessData& access) {
    Ref<Request> request;
    if (network == SocialNetworkName::GameCenter) {
        const auto made = New<WithSignature>();
        made->GameCenterSignature = access.Identity.Signature;
        made->PublicKeyUrl = access.Identity.PublicKeyUrl;
        made->Salt = access.Identity.Salt;
        made->SignatureTimestamp = access.Identity.Timestamp;
        request = made;
    } else {
        const auto made = New<WithToken>();
        made->ClientAccessToken = access.AccessToken;
        request = made;
    }
    request->SocialId = access.UserId;
    request->Friends = access.Friends;
    return request;
}

void SocialNetworkAuthorizationController::Login() {
    Log("Start LOGIN flow.");
    RequestAccess("login to", [this](const SocialNetworkAccessData& access) {
        using namespace networking;
        const auto login =
            MakeIdentifiedRequest<SocialLoginRequestDTO, OAuthLoginRequestDTO, GameCenterLoginRequestDTO>(
                Network, access);
        describe_(*login);
        Send(
            component_.Login(login),
            [this](const model::LoginSucceededEventArgs& result) {
                isAccountChanged_ = result.IsAccountChanged;
                LoginSucceeded.Raise(result);
                Log(Format("Login operation has succeeded. IsAcountChanged: {0}", result.IsAccountChanged));
            },
            &SocialNetworkAuthorizationController::Login_Failed);
    });
}

void SocialNetworkAuthorizationController::Login_Failed(const Failure& failure) {
    isAccountChanged_ = false;
    LoginFailed.Raise(failure);
    switch (failure.FailureReason) {
        case AuthorizationFailureReason::PlayerNotFound:
        case AuthorizationFailureReason::PlayerRedirectedToAnotherServer:
            Log(Format("Login failed. Player not found Message: {0}.", failure.ErrorMessage));
            return LogOutAndReturnToStart();
        case AuthorizationFailureReason::InvalidSocialCredentials:
            Warn(Format("Login failed. Invalid Client Credentials Message: {0}.", failure.ErrorMessage));
            return ShowErrorAndLogOut(GetNetworkText("InvalidClientAccessToken"));
        default:
            Warn(Format("Login failed. ApiFailureReason {0} Message: {1}.", failure.FailureReason,
                        failure.ErrorMessage));
            ShowErrorAndLogOut(ui::Loc::GetTranslation(group, "NotSpecifiedAuthError"));
    }
}

static Ref<networking::SocialConnectRequestDTO> ToRequest(SocialNetworkName network,
                                                          const SocialNetworkAccessData& access) {
    using namespace networking;
    return MakeIdentifiedRequest<SocialConnectRequestDTO, OAuthConnectRequestDTO,
                                 GameCenterConnectRequestDTO>(network, access);
}

void SocialNetworkAuthorizationController::Connect() {
    Log("Start CONNECT flow.");
    SetUndecided(true);
    RequestAccess("connect to", [this](const SocialNetworkAccessData& access) {
        Send(
            component_.ConnectToSocialNetwork(ToRequest(Network, access)),
            [this](const model::SocialNetworkConnectEventArgs& result) {
                SetUndecided(false);
                ConnectSuccessful.Raise(result);
                Log("Connect to social network successful.");
            },
            &SocialNetworkAuthorizationController::Connect_Failed);
    });
}

void SocialNetworkAuthorizationController::ResumeConnection() {
    const bool isAsked = ui::PopupManager::IsPopupActive<ui::PopupOptionSelection>();
    // Only Google Play's login window opens by itself, as at the registration.
    const bool canConnect = Network == SocialNetworkName::GooglePlay
                                ? model::SocialConnections::IsSocialNetworkAvailable(Network)
                                : model::SocialConnections::IsConnected(Network);
    if (IsUndecided() && canConnect && !isInProgress_ && !isAsked) Connect();
}

void SocialNetworkAuthorizationController::Connect_Failed(const Failure& failure) {
    ConnectFailed.Raise();
    const auto describe = [&failure](std::string_view remedy) {
        return Format("Connect to social network failed. {2}ApiFailureReason {0} Message: {1}.",
                      failure.FailureReason, failure.ErrorMessage, remedy);
    };
    switch (failure.FailureReason) {
        case AuthorizationFailureReason::SocialAccountSkipOrRelink:
            Log(describe("Skip connection or make relink. "));
            return ChooseSkipOrRelink(failure);
        case AuthorizationFailureReason::SocialAccountSwitchOrRelink:
            Log(describe("Chose switch or relink account. "));
            return ChooseSwitchOrRelink(failure);
        case AuthorizationFailureReason::InvalidSocialCredentials: return ExplainCredentials(failure);
        default:
            Warn(describe(""));
            ShowErrorAndLogOut(ui::Loc::GetTranslation(group, "NotSpecifiedAuthError"));
    }
}

/// The account already belongs to another army, which the player can't choose. He connects the account to his present
/// army or cancels.
void SocialNetworkAuthorizationController::ChooseSkipOrRelink(const Failure& conflict) {
    ui::ShowOptions(
        ui::Loc::GetTranslation(group, "AuthTitle"),
        GetNetworkText("PlayerConnectedToAnotherAccount", conflict.DeviceArmyName, access_.UserName),
        {.Shorthand = ui::Loc::GetTranslation(confirmGroup, "YesButton"),
         .Action = [this, conflict] { ConfirmRelink([this, conflict] { ChooseSkipOrRelink(conflict); }); }},
        {.Shorthand = ui::Loc::GetTranslation(confirmGroup, "NoButton"), .Action = [this] { Logout(); }},
        [this] { Logout(); });
}

/// The player has one army on this device and another army in his social account. He chooses which army to keep.
void SocialNetworkAuthorizationController::ChooseSwitchOrRelink(const Failure& conflict) {
    ui::ShowOptions(
        ui::Loc::GetTranslation(group, "AuthTitle"),
        GetNetworkText("SocialAccountSwitchOrRelink", conflict.DeviceArmyName, access_.UserName,
                       conflict.SocialAccountArmyName),
        {.Shorthand = ui::EscapeMarkup(conflict.DeviceArmyName),
         .Action = [this, conflict] { ConfirmRelink([this, conflict] { ChooseSwitchOrRelink(conflict); }); }},
        {.Shorthand = ui::EscapeMarkup(conflict.SocialAccountArmyName),
         .Action =
             [this] {
                 SetUndecided(false);
                 GameContext::Get<model::IGame>().ReturnToStart();
                 AccountSwitch.Raise();
             }},
        [this] { Logout(); });
}

void SocialNetworkAuthorizationController::ConfirmRelink(std::function<void()> onCancel) {
    const std::string word = ui::Loc::GetTranslation(confirmGroup, "ConfirmationKey");
    ui::ShowActionConfirmationDialogWithCaptcha(
        {.Title = ui::Loc::GetTranslation(group, "AuthTitle"),
         .Message = ui::Loc::GetFormattedTranslation(confirmGroup, "ConfirmationText", word),
         .ButtonText = ui::Loc::GetTranslation(confirmGroup, "ConfirmationButtonText"),
         .Picture = "AccountSign"},
        word, [this, onCancel = std::move(onCancel)](ui::DialogResult result) {
            if (result == ui::DialogResult::No) return onCancel();
            ui::PopupManager::HideActivePopups();
            Relink();
        });
}

void SocialNetworkAuthorizationController::Relink() {
    relinking_ = ui::BlockInput();  // blocks input, so that the player sees the result
    RequestAccess("relink", [this](const SocialNetworkAccessData& access) {
        Send(
            component_.RelinkSocialNetworkAccount(ToRequest(Network, access)),
            [this](const model::SocialNetworkConnectEventArgs& result) {
                SetUndecided(false);
                Log("Re-link social network account successful.");
                const std::string& army = model::ThePlayer().Name.Value();
                ui::ShowMessage(ui::Loc::GetTranslation(group, "AuthTitle"),
                                GetNetworkText("SocialAccountSuccessfulRelink", army, access_.UserName),
                                "AccountSign", [this, result] { RelinkSuccessful.Raise(result); });
            },
            &SocialNetworkAuthorizationController::Relink_Failed);
    });
}

void SocialNetworkAuthorizationController::Relink_Failed(const Failure& failure) {
    RelinkFailed.Raise();
    const auto warn = [&](std::string_view reason) {
        Warn(Format("Re-link social network account failed. {0} Message: {1}", reason, failure.ErrorMessage));
    };
    switch (failure.FailureReason) {
        case AuthorizationFailureReason::InvalidSocialCredentials: return ExplainCredentials(failure);
        case AuthorizationFailureReason::SocialAccountRelinkLimitExceeded:
            warn("Social account relink limit exceeded.");
            return ShowErrorAndLogOut(
                ui::Loc::GetTranslation(group, "SocialAccountSwitchOrRelinkLimitMessage"));
        case AuthorizationFailureReason::SocialAccountCanNotBeDisconnected:
            warn("Social Account can not be disconnected.");
            return ShowErrorAndLogOut(GetNetworkText("SocialAccountCanNotBeDisconnected",
                                                     failure.DeviceArmyName, access_.UserName,
                                                     failure.SocialAccountArmyName));
        default:
            Warn(Format("Re-link social network account failed. ApiFailureReason {0} Message: {1}.",
                        failure.FailureReason, failure.ErrorMessage));
            ShowErrorAndLogOut(ui::Loc::GetTranslation(group, "NotSpecifiedAuthError"));
    }
}

void SocialNetworkAuthorizationController::ExplainCredentials(const Failure& failure) {
    Warn(Format("Connect to social network failed. Invalid Social credentials Message: {0}.",
                failure.ErrorMessage));
    ShowErrorAndLogOut(GetNetworkText("InvalidClientAccessToken"));
}

void SocialNetworkAuthorizationController::ShowErrorAndLogOut(const std::string& message) {
    ui::ShowMessage(ui::Loc::GetTranslation(group, "AuthTitle"), message, "AccountSign",
                    [this] { LogOutAndReturnToStart(); });
}

void SocialNetworkAuthorizationController::LogOutAndReturnToStart() {
    EndRequest();
    kit_.LogOut();
    SetUndecided(false);
    LoggedOut.Raise();
    GameContext::Get<model::IGame>().ReturnToStart();
}

void SocialNetworkAuthorizationController::Logout() {
    const bool wasLoggedIn = kit_.IsLoggedIn();
    kit_.LogOut();  // also after a failed silent login: the next start would repeat it
    SetUndecided(false);
    if (!wasLoggedIn) return;
    EndRequest();
    Log("Logout from social network.");
    LoggedOut.Raise();
    if (std::exchange(isAccountChanged_, false)) GameContext::Get<model::IGame>().ReturnToStart();
}

void SocialNetworkAuthorizationController::LogoutWithError() {
    EndRequest();
    Warn("Logout from social network with Error");
    ShowErrorAndLogOut(ui::Loc::GetTranslation(group, "SocialErrorMessage"));
}

void SocialNetworkAuthorizationController::ForgetRequests() {
    answers_.Disconnect();
    const bool wasInProgress = isInProgress_, wasRelinking = bool(relinking_);
    EndRequest();
    // If the player is still in the network's login window, the connection continues after the game's own login. If it
    // were stopped here, it would end without a message.
    if (!wasInProgress || (IsUndecided() && !kit_.IsLoggedIn())) return;
    accessFlow_.Stop();
    if (!IsUndecided()) return;
    // The connection itself may have failed and caused this login. So the game repeats it only once, then the player has
    // to do it.
    isInterrupted_ = !isInterrupted_;
    if (!isInterrupted_ || wasRelinking) ui::ShowHint("RequestRefused");
    if (!isInterrupted_) return Logout();
    LoggedOut.Raise();  // whatever waits for the connection must not continue later
}

void SocialNetworkAuthorizationController::ForceLogout() { LogOutAndReturnToStart(); }

}  // namespace kestrova::social

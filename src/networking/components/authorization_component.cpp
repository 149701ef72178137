#include "networking/components/authorization_component.h"

#include "configuration/security_helper.h"
#include "foundation/logger.h"
#include "networking/mapping/results_mapping.h"
#include "networking/rest_client.h"
#include "platform/identity.h"

#include <span>

namespace kestrova::networking {

using model::AuthorizationFailureReason;

namespace {

struct Refusal {
    ApiErrorCode Code;
    AuthorizationFailureReason Reason;
};
constexpr Refusal loginRefusals[] = {
    {ApiErrorCode::PlayerNotFound, AuthorizationFailureReason::PlayerNotFound},
    {ApiErrorCode::InvalidSocialCredentials, AuthorizationFailureReason::InvalidSocialCredentials},
    {ApiErrorCode::InvalidLoginRequestDTO, AuthorizationFailureReason::InvalidRequestDTO},
    {ApiErrorCode::InvalidLoginRequestSignature, AuthorizationFailureReason::InvalidRequestSignature},
    {ApiErrorCode::PlayerRedirectToAnotherServer,
     AuthorizationFailureReason::PlayerRedirectedToAnotherServer}};
constexpr Refusal registrationRefusals[] = {
    {ApiErrorCode::InvalidRegisterRequestDTO, AuthorizationFailureReason::InvalidRequestDTO},
    {ApiErrorCode::InvalidRegisterRequestSignature, AuthorizationFailureReason::InvalidRequestSignature},
    {ApiErrorCode::DeviceAlreadyExist, AuthorizationFailureReason::DeviceAlreadyExist}};
constexpr Refusal connectRefusals[] = {
    {ApiErrorCode::SocialAccountSkipOrRelink, AuthorizationFailureReason::SocialAccountSkipOrRelink},
    {ApiErrorCode::InvalidSocialCredentials, AuthorizationFailureReason::InvalidSocialCredentials},
    {ApiErrorCode::SocialAccountSwitchOrRelink, AuthorizationFailureReason::SocialAccountSwitchOrRelink},
    {ApiErrorCode::InvalidSocialConnectRequestDTO, AuthorizationFailureReason::InvalidRequestDTO}};
constexpr Refusal relinkRefusals[] = {
    {ApiErrorCode::InvalidSocialCredentials, AuthorizationFailureReason::InvalidSocialCredentials},
    {ApiErrorCode::CannotDisconnectSocialAccount,
     AuthorizationFailureReason::SocialAccountCanNotBeDisconnected},
    {ApiErrorCode::SocialAccountRelinkLimitExceeded,
     AuthorizationFailureReason::SocialAccountRelinkLimitExceeded},
    {ApiErrorCode::InvalidSocialConnectRequestDTO, AuthorizationFailureReason::InvalidRequestDTO}};

/// Converts the server's error for the event IAccountOperation::Failed. Empty if `refusals` does not contain its code.
std::optional<model::AuthorizationResponseErrorEventArgs> ToFailure(const ResponseError& error,
                                                                    std::span<const Refusal> refusals) {
    const auto known = std::ranges::find(refusals, error.Code, &Refusal::Code);
    if (known == refusals.end()) return {};
    return model::AuthorizationResponseErrorEventArgs{known->Reason, error.Message, error.DeviceArmyName,
                                                      error.SocialAccountArmyName};
}

class ConnectOperation
    : public AuthorizedOperationOf<IAccountOperation<model::SocialNetworkConnectEventArgs>,
                                   model::SocialNetworkConnectEventArgs, SocialConnectResponseDTO> {
public:
    ConnectOperation(ServerAccess& server, const std::string& path,
                     const Ref<SocialConnectRequestDTO>& account, std::span<const Refusal> refusals,
                     const char* logEnd = "")
        : AuthorizedOperationOf(
              server, RequestType::POST, path,
              [logEnd](const SocialConnectResponseDTO& dto) { return Read(dto, logEnd); }, ToJson(account)),
          refusals_(refusals) {}
    /// A login cancels the connection. SocialNetworkAuthorizationController repeats it, or tells the player.
    void HandleExpiredSession() override {}

protected:
    void ProcessApiError(const ResponseError& error) override {
        if (const auto failure = ToFailure(error, refusals_)) Failed.Raise(*failure);
        else AuthorizedOperationOf::ProcessApiError(error);
    }

private:
    static model::SocialNetworkConnectEventArgs Read(const SocialConnectResponseDTO& dto,
                                                     const char* logEnd) {
        Logger::Log(Format("Process Connect To Social Network operation response. Money: {0}, SkillPoints: "
                           "{1}, SoldierExperience: {2}{3}",
                           dto.Balance, dto.SkillPoints, dto.SoldierXP, logEnd),
                    DebugGroup::NETWORKING);
        return {ToTotals(dto), ToEntity(dto.SocialConnection)};
    }

    std::span<const Refusal> refusals_;
};

/// A request for a login or a registration. If it succeeds, a new session begins.
template <class T, class Content>
class LoginOrRegistrationOperation : public GameOperation, public IAccountOperation<T> {
public:
    static constexpr bool IsLogin = std::is_same_v<Content, LoginResponseDTO>;
    using Convert = std::function<T(const Content& content, model::PlayerProfile profile)>;

    LoginOrRegistrationOperation(ServerAccess& server, LoginStorages storages, const std::string& path,
                                 std::string body, std::span<const Refusal> refusals, Convert convert)
        : GameOperation(server, RequestType::POST, path, std::move(body)),
          access_(server),
          storages_(storages),
          refusals_(refusals),
          convert_(std::move(convert)) {
        RemoveHeader("Authorization");  // it would contain the token of an earlier session
    }
    bool Send() override {
        access_.Client.SendLogin([this] { SendToClient(); });
        return true;
    }
    std::string Name() const override { return IsLogin ? "LoginOperation" : "RegistrationOperation"; }

protected:
    bool IsSentAfterLogin() const override { return false; }  // this is the login itself
    Reader MakeReader() override {
        return [this](const std::string& body) -> std::function<void()> {
            return [this, answer = ReadAnswer<ResponseOk<Content>>(body)] {
                try {
                    this->Succeeded.Raise(BeginSession(*answer));
                } catch (...) {
                    // The stored rules may be the reason. Without them, the next login gets the server's present ones.
                    RunGuarded([this] { storages_.GameConfiguration.UseEmbeddedConfiguration(); },
                               [] { return "The configuration after a failed login"; });
                    throw;
                }
            };
        };
    }

    void ProcessResponseError(const HttpResponse& response, const ResponseError* error) override {
        // Other requests log in again after a 401. Here that would be an endless loop.
        if (response.StatusCode == HttpStatusCode::Unauthorized)
            return Operation::ProcessResponseError(response, error);
        GameOperation::ProcessResponseError(response, error);
    }

    void ProcessApiError(const ResponseError& error) override {
        using enum ApiErrorCode;
        access_.Client.BeginLogin();  // drops all queued requests, because they have no valid session
        if (const auto failure = ToFailure(error, refusals_)) this->Failed.Raise(*failure);
        else if (error.Code == InvalidClientVersion) GameOperation::ProcessApiError(error);
        // After an unknown error, other requests log in again. For a login, this would be an endless loop.
        else FailureHandler().HandleInternalServerError();
    }

private:
    /// Stores the new configuration document and the token. This must happen before the profile is converted, because
    /// the conversion needs both.
    T BeginSession(const ResponseOk<Content>& answer) {
        const Content& content = answer.Content;
        const PlayerDTO& player = Need(content.Player);
        if (player.AuthToken.empty()) throw SerializationError("The answer has no token.");
        // If the game can't use the server's document, it keeps its own. The next login requests the document again.
        const bool isTaken =
            content.Config &&
            RunGuarded([&] { storages_.GameConfiguration.TakeConfiguration(content.Config); },
                       [] { return "The configuration of a login"; });
        if (!isTaken) storages_.GameConfiguration.SetAsReadyToUse();
        if (content.ServerName.empty()) storages_.ServerConfiguration.SetAsReadyToUse();
        else storages_.ServerConfiguration.TakeConfiguration(content.ServerName);
        access_.AuthToken = player.AuthToken;
        access_.Client.ReplaceHeader("Authorization", "Bearer " + player.AuthToken);
        Logger::Log(Format("Process {0} operation response. ArmyName: {1}.",
                           IsLogin ? "LOGIN" : "REGISTRATION", player.Name),
                    DebugGroup::NETWORKING);
        // HasNewOffers stays false: the offers needn't be requested, because the profile contains them
        Envelope clock;
        clock.ServerTime = answer.ServerTime;
        ProcessEnvelope(clock);
        return convert_(content, ReceiveProfile(access_, content.Player));
    }

    ServerAccess& access_;
    LoginStorages storages_;
    std::span<const Refusal> refusals_;
    Convert convert_;
};

struct AccountKind {
    std::string_view Path;
    std::string_view LogName;
};
AccountKind KindOf(std::optional<SocialNetworkName> network) {
    if (!network) return {"device", ""};
    switch (*network) {
        case SocialNetworkName::VK: return {"vk", "VK "};
        case SocialNetworkName::Facebook: return {"facebook", "FB "};
        case SocialNetworkName::GameCenter: return {"gamecenter", "GameCenter "};
        // For Apple accounts, the server uses the same paths as for Google accounts.
        case SocialNetworkName::AppleSignIn:
        case SocialNetworkName::GooglePlay: return {"google", "GOOGLE PLAY "};
    }
    throw ArgumentError(Format("There is no social network with name {0}", *network));
}

}  // namespace

std::string AuthorizationComponent::Path(std::string_view deed) const {
    return Format("/api/account/{0}/{1}", KindOf(network_).Path, deed);
}

void AuthorizationComponent::CheckIsNetwork() const {
    if (!network_) throw NotSupportedError("The device is no social network that could be connected.");
}

AccountRequest<model::LoginSucceededEventArgs> AuthorizationComponent::Login(
    const Ref<LoginRequestDTO>& login) {
    Logger::Log(
        Format("Create {0}LOGIN operation. Params: deviceId: {1}, Config version: {2}, ServerName {3}",
               KindOf(network_).LogName, platform::ShortenDeviceId(login->DeviceId),
               login->ClientConfigVersion, login->ServerName),
        DebugGroup::NETWORKING);
    login->Signature = configuration::SecurityHelper::SignData(login->Data());
    using Operation = LoginOrRegistrationOperation<model::LoginSucceededEventArgs, LoginResponseDTO>;
    return std::make_shared<Operation>(server_, storages_, Path("login"), ToJson(login), loginRefusals,
                                       [](const LoginResponseDTO& dto, model::PlayerProfile profile) {
                                           return model::LoginSucceededEventArgs{
                                               {std::move(profile)},
                                               dto.IsAccountChanged,
                                               dto.AttackedNotifications,
                                               dto.InboxNotifications,
                                               dto.SocialInboxNotifications};
                                       });
}

AccountRequest<model::RegistrationSucceededEventArgs> AuthorizationComponent::Registration(
    const Ref<RegisterRequestDTO>& registration) {
    if (network_) throw NotSupportedError("Nobody registers with a social network.");
    Logger::Log(Format("Create REGISTRATION operation. Params: deviceId: {0}; armyName: {1}; Country: {2}",
                       platform::ShortenDeviceId(registration->DeviceId), registration->ArmyName,
                       registration->Country),
                DebugGroup::NETWORKING);
    registration->Signature = configuration::SecurityHelper::SignData(registration->Data());
    using Operation =
        LoginOrRegistrationOperation<model::RegistrationSucceededEventArgs, RegistrationResponseDTO>;
    return std::make_shared<Operation>(server_, storages_, Path("register"), ToJson(registration),
                                       registrationRefusals,
                                       [](const RegistrationResponseDTO&, model::PlayerProfile profile) {
                                           return model::RegistrationSucceededEventArgs{std::move(profile)};
                                       });
}

AuthorizationComponent::ConnectRequest AuthorizationComponent::ConnectToSocialNetwork(
    const Ref<SocialConnectRequestDTO>& account) {
    CheckIsNetwork();
    Logger::Log(Format("Create {0}CONNECT operation.", KindOf(network_).LogName), DebugGroup::NETWORKING);
    return std::make_shared<ConnectOperation>(server_, Path("connect"), account, connectRefusals);
}

AuthorizationComponent::ConnectRequest AuthorizationComponent::RelinkSocialNetworkAccount(
    const Ref<SocialConnectRequestDTO>& account) {
    CheckIsNetwork();
    Logger::Log(Format("Create {0}Relink operation.", KindOf(network_).LogName), DebugGroup::NETWORKING);
    return std::make_shared<ConnectOperation>(server_, Path("relink"), account, relinkRefusals, ".");
}

}  // namespace kestrova::networking

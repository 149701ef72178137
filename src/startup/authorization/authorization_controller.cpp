#include "startup/authorization/authorization_controller.h"

#include "analytics/analytic_events.h"
#include "foundation/assert_utils.h"
#include "foundation/logger.h"
#include "networking/rest_client.h"
#include "platform/platform.h"

namespace kestrova::startup {

using model::AuthorizationFailureReason;
using model::AuthorizationResponseErrorEventArgs;

static void LogInfo(const std::string& line) { Logger::Log(line, DebugGroup::CONTROLLERS); }
static void LogFailure(std::string_view what, const AuthorizationResponseErrorEventArgs& failure) {
    Logger::LogError(Format("{0} failed. ApiFailureReason {1} Message: {2}.", what, failure.FailureReason,
                            failure.ErrorMessage),
                     DebugGroup::CONTROLLERS);
}

AuthorizationController::AuthorizationController(networking::ServerAccess& server,
                                                 networking::LoginStorages storages, Describe describe)
    : restClient_(server.Client), device_(server, storages), describe_(std::move(describe)) {
    using enum SocialNetworkName;
    for (const SocialNetworkName network : {VK, Facebook, GameCenter, GooglePlay, AppleSignIn})
        Add(std::make_unique<social::SocialNetworkAuthorizationController>(network, server, storages,
                                                                           describe_));
}

void AuthorizationController::Add(std::unique_ptr<social::SocialNetworkAuthorizationController> network) {
    links_ += network->LoginSucceeded.Connect(this, &AuthorizationController::TellLoginSucceeded);
    links_ += network->LoginFailed.Connect(this, &AuthorizationController::TellLoginFailed);
    links_ += network->AccountSwitch.Connect([this, name = network->Network] { LogoutOthers(name); });
    networks_.push_back(std::move(network));
}

social::SocialNetworkAuthorizationController& AuthorizationController::Social(
    SocialNetworkName network) const {
    for (const auto& each : networks_)
        if (each->Network == network) return *each;
    throw ArgumentError(Format("There is no social network with name {0}", network));
}

void AuthorizationController::LogoutOthers(SocialNetworkName network) {
    for (const auto& each : networks_)
        if (each->Network != network) each->Logout();
}

bool AuthorizationController::IsAuthorizationInProgress() const {
    return isInProgress_ ||
           std::ranges::any_of(networks_, [](const auto& each) { return each->IsAuthorizationInProgress(); });
}

void AuthorizationController::ReLogin() {
    std::vector<social::SocialNetworkAuthorizationController*> loggedIn;
    for (const auto& each : networks_) {
        each->ForgetRequests();
        if (each->IsLoggedInSocialNetwork()) loggedIn.push_back(each.get());
    }
    restClient_.AwaitLogin();
    if (loggedIn.empty()) LoginWithDevice();
    else loggedIn[std::size_t(Random.Range(0, int(loggedIn.size())))]->Login();
}

void AuthorizationController::TellLoginSucceeded(const model::LoginSucceededEventArgs& result) {
    AnalyticLogger::LogLogin();
    AnalyticLogger::LogLogin(true);
    LoginSucceeded.Raise(result);
}
void AuthorizationController::TellLoginFailed(const AuthorizationResponseErrorEventArgs& failure) {
    AnalyticLogger::LogLogin(false);
    LoginFailed.Raise(failure);
}

template <class Request, class Succeeded, class Failed>
void AuthorizationController::SendRequest(const Request& request, Succeeded succeeded, Failed failed) {
    isInProgress_ = true;
    answers_ = request->Succeeded.Once([this, succeeded](const auto& result) {
        isInProgress_ = false;
        succeeded(result);
    });
    answers_ += request->Failed.Once([this, failed](const AuthorizationResponseErrorEventArgs& failure) {
        isInProgress_ = false;
        failed(failure);
    });
    request->Send();
}

void AuthorizationController::LoginWithDevice() {
    const auto login = New<networking::LoginRequestDTO>();
    describe_(*login);
    SendRequest(
        device_.Login(login),
        [this](const model::LoginSucceededEventArgs& result) {
            LogInfo("Device Login operation has succeeded.");
            TellLoginSucceeded(result);
        },
        [this](const AuthorizationResponseErrorEventArgs& failure) { Device_LoginFailed(failure); });
}

void AuthorizationController::Device_LoginFailed(const AuthorizationResponseErrorEventArgs& failure) {
    if (failure.FailureReason == AuthorizationFailureReason::PlayerNotFound)
        LogInfo("Device Login failed. Player not found. Message: " + failure.ErrorMessage);
    else LogFailure("Device Login", failure);
    TellLoginFailed(failure);
}

void AuthorizationController::RegisterWithDevice(const std::string& armyName) {
    AssertUtils::NotEmpty(armyName, "armyName");
    const auto registration = New<networking::RegisterRequestDTO>();
    describe_(*registration);
    registration->ArmyName = armyName;
    registration->Country = Platform::Get().Device.CountryOrDefault();
    SendRequest(
        device_.Registration(registration),
        [this](const model::RegistrationSucceededEventArgs& result) {
            LogInfo("Device Registration operation has succeeded.");
            AnalyticLogger::LogProfileCreation(true);
            RegistrationSucceeded.Raise(result);
        },
        [this](const AuthorizationResponseErrorEventArgs& failure) {
            LogFailure("Registration", failure);
            AnalyticLogger::LogProfileCreation(false);
            RegistrationFailed.Raise(failure);
        });
}

}  // namespace kestrova::startup

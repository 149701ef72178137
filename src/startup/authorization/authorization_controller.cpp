#include "startup/authorization/authorization_controller.h"

#include "analytics/analytic_events.h"
#include "foundation/assert_utils.h"
#include "foundation/logger.h"
#include "platform/platform.h"

namespace kestrova::startup {

using model::AuthorizationFailedEventArgs;
using model::AuthorizationFailureReason;

static void LogInfo(const std::string& line) { Logger::Log(line, DebugGroup::CONTROLLERS); }
static void LogFailure(std::string_view what, const AuthorizationFailedEventArgs& failure) {
    Logger::LogError(Format("{0} failed. ApiFailureReason {1} Message: {2}.", what, failure.FailureReason,
                            failure.ErrorMessage),
                     DebugGroup::CONTROLLERS);
}

template <class Request, class Succeeded, class Failed>
void AuthorizationController::Await(const Request& request, Succeeded succeeded, Failed failed) {
    isInProgress_ = true;
    answers_ = request->Succeeded.Once([this, succeeded](const auto& result) {
        isInProgress_ = false;
        succeeded(result);
    });
    answers_ += request->Failed.Once([this, failed](const AuthorizationFailedEventArgs& failure) {
        isInProgress_ = false;
        failed(failure);
    });
    request->Send();
}

void AuthorizationController::LoginWithDevice() {
    const auto login = New<networking::LoginRequestDTO>();
    describe_(*login);
    Await(
        device_.Login(login),
        [this](const model::LoginSucceededEventArgs& result) {
            LogInfo("Device Login operation has succeeded.");
            AnalyticLogger::LogLogin();
            AnalyticLogger::LogLogin(true);
            LoginSucceeded.Raise(result);
        },
        [this](const AuthorizationFailedEventArgs& failure) { Device_LoginFailed(failure); });
}

void AuthorizationController::Device_LoginFailed(const AuthorizationFailedEventArgs& failure) {
    if (failure.FailureReason == AuthorizationFailureReason::PlayerNotFound)
        LogInfo("Device Login failed. Player not found. Message: " + failure.ErrorMessage);
    else LogFailure("Device Login", failure);
    AnalyticLogger::LogLogin(false);
    LoginFailed.Raise(failure);
}

void AuthorizationController::RegisterWithDevice(const std::string& armyName) {
    AssertUtils::NotEmpty(armyName, "armyName");
    const auto registration = New<networking::RegisterRequestDTO>();
    describe_(*registration);
    registration->ArmyName = armyName;
    registration->Country = Platform::Get().Device.CountryOrDefault();
    Await(
        device_.Registration(registration),
        [this](const model::RegistrationSucceededEventArgs& result) {
            LogInfo("Device Registration operation has succeeded.");
            AnalyticLogger::LogProfileCreation(true);
            RegistrationSucceeded.Raise(result);
        },
        [this](const AuthorizationFailedEventArgs& failure) {
            LogFailure("Registration", failure);
            AnalyticLogger::LogProfileCreation(false);
            RegistrationFailed.Raise(failure);
        });
}

}  // namespace kestrova::startup

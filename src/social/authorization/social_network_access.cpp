#include "social/authorization/social_network_access.h"

#include "foundation/format.h"

namespace kestrova::social {

using enum platform::SocialNetworkErrorType;
using platform::SocialNetworkUser;

void SocialNetworkAccessFlow::Start(Successful successful, Failed failed) {
    successful_ = std::move(successful);
    failed_ = std::move(failed);
    running_ = std::make_shared<int>();
    access_ = {};
    if (network_.IsLoggedIn()) return RunStep([this] { AskForPlayer(); });
    network_.LogIn([this, request = std::weak_ptr(running_)](const std::string& problem) {
        if (request.expired()) return;
        if (problem.empty()) RunStep([this] { AskForPlayer(); });
        else failed_({AccessTokenReceiveFailed, problem});
    });
}

/// Runs a step. If it throws, `failed_` is called, so that the caller doesn't wait for ever. `state` names the step in
/// the error message.
void SocialNetworkAccessFlow::RunStep(const Step& step, std::string_view state) {
    try {
        step();
    } catch (const std::exception& error) {
        failed_({ApplicationError, Format("Social Network Access Flow failed. CurrentState: {0}, "
                                          "ErrorMessage: {1}, ErrorDetails: ",
                                          state, error.what())});
    }
}

/// A callback for the network's answer: calls `next`, or `failed_` if there was a problem. Ignores answers to cancelled
/// requests.
platform::ISocialNetwork::Users SocialNetworkAccessFlow::MakeCallback(
    platform::SocialNetworkErrorType ifFailed,
    std::function<void(const std::vector<SocialNetworkUser>&)> next) {
    return [this, ifFailed, next = std::move(next), request = std::weak_ptr(running_)](
               const std::string& problem, const std::vector<SocialNetworkUser>& users) {
        if (request.expired()) return;
        if (problem.empty()) RunStep([&] { next(users); });
        else failed_({ifFailed, problem});
    };
}

void SocialNetworkAccessFlow::AskForPlayer() {
    access_.UserId = network_.UserId();
    access_.AccessToken = network_.AccessToken();
    access_.Identity = network_.Identity();
    network_.AskForPlayer(MakeCallback(CantReceiveUsers, [this](const std::vector<SocialNetworkUser>& users) {
        if (!users.empty()) access_.UserName = users[0].FullName();
        AskForFriends();
    }));
}

void SocialNetworkAccessFlow::AskForFriends() {
    constexpr bool whoPlay = true;
    network_.AskForFriends(
        whoPlay, MakeCallback(CantReceiveFriendsList, [this](const std::vector<SocialNetworkUser>& users) {
            for (const SocialNetworkUser& each : users) access_.Friends.push_back(each.Id);
            RunStep([this] { successful_(access_); }, "Finished");
        }));
}

}  // namespace kestrova::social

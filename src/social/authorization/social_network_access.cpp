#include "social/authorization/social_network_access.h"

namespace kestrova::social {

using platform::SocialUser;

void SocialNetworkAccessFlow::Start(Successful successful, Failed failed) {
    successful_ = std::move(successful);
    failed_ = std::move(failed);
    running_ = std::make_shared<int>();
    access_ = {};
    if (network_.IsLoggedIn()) AskForPlayer();
    else network_.LogIn(OrFail([this] { AskForPlayer(); }));
}

/// Goes on after an answer without a problem, while this request still counts.
platform::ISocialNetworkKit::Done SocialNetworkAccessFlow::OrFail(Step next) {
    return [this, next = std::move(next), request = std::weak_ptr(running_)](const std::string& problem) {
        if (request.expired()) return;
        if (problem.empty()) next();
        else failed_(problem);
    };
}

void SocialNetworkAccessFlow::AskForPlayer() {
    access_.UserId = network_.UserId();
    access_.AccessToken = network_.AccessToken();
    access_.Identity = network_.Identity();
    network_.AskForPlayer([this, request = std::weak_ptr(running_)](const std::string& problem,
                                                                    const std::vector<SocialUser>& users) {
        if (request.expired()) return;
        if (!problem.empty()) return failed_(problem);
        if (!users.empty()) access_.UserName = users[0].FirstName + " " + users[0].LastName;
        AskForFriends();
    });
}

void SocialNetworkAccessFlow::AskForFriends() {
    constexpr bool whoPlay = true;
    network_.AskForFriends(whoPlay, [this, request = std::weak_ptr(running_)](
                                        const std::string& problem, const std::vector<SocialUser>& users) {
        if (request.expired()) return;
        if (!problem.empty()) return failed_(problem);
        for (const SocialUser& each : users) access_.Friends.push_back(each.Id);
        successful_(access_);
    });
}

}  // namespace kestrova::social

#pragma once

#include "platform/social.h"

namespace kestrova::social {

/// The player's identity in a social network, and the ids of his friends there who play the game.
struct SocialNetworkAccessData {
    std::string UserId;
    std::string UserName;  // "Alex Reed"
    std::string AccessToken;
    platform::SignedIdentity Identity;
    std::vector<std::string> Friends;
};

/// Logs in to a social network and loads the data that the game server needs. A new Start, or the end of this object,
/// cancels the previous request: its callbacks aren't called any more.
class SocialNetworkAccessFlow {
public:
    using Successful = std::function<void(const SocialNetworkAccessData&)>;
    using Failed = std::function<void(const platform::SocialNetworkError&)>;

    explicit SocialNetworkAccessFlow(platform::ISocialNetwork& network) : network_(network) {}
    void Start(Successful successful, Failed failed);
    void Stop() { running_.reset(); }  // no callback is called any more

private:
    using Step = std::function<void()>;
    platform::ISocialNetwork::Users MakeCallback(
        platform::SocialNetworkErrorType ifFailed,
        std::function<void(const std::vector<platform::SocialNetworkUser>&)> next);
    void RunStep(const Step& step, std::string_view state = "AccessTokenReceived");
    void AskForPlayer();
    void AskForFriends();

    platform::ISocialNetwork& network_;
    Successful successful_;
    Failed failed_;
    SocialNetworkAccessData access_;
    std::shared_ptr<int> running_;  // renewed by each Start: answers to earlier requests are ignored
};

}  // namespace kestrova::social

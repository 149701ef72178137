#pragma once

#include "platform/social.h"

namespace kestrova::social {

/// Who the player is in a social network, and which of his friends there play the game.
struct SocialNetworkAccess {
    std::string UserId;
    std::string UserName;  // "Alex Reed"
    std::string AccessToken;
    platform::SignedIdentity Identity;
    std::vector<std::string> Friends;
};

/// Logs in to a social network and asks it for what the game server must know. One at a time; a new request, or the end
/// of this object, silences the one before.
class SocialNetworkAccessFlow {
public:
    using Successful = std::function<void(const SocialNetworkAccess&)>;
    using Failed = std::function<void(const platform::SocialNetworkError&)>;

    explicit SocialNetworkAccessFlow(platform::ISocialNetworkKit& network) : network_(network) {}
    void Start(Successful successful, Failed failed);
    void Stop() { running_.reset(); }  // nobody hears of it any more

private:
    using Step = std::function<void()>;
    platform::ISocialNetworkKit::Users Answer(
        platform::SocialNetworkErrorType ifFailed,
        std::function<void(const std::vector<platform::SocialUser>&)> next);
    void Take(const Step& step, std::string_view state = "AccessTokenReceived");
    void AskForPlayer();
    void AskForFriends();

    platform::ISocialNetworkKit& network_;
    Successful successful_;
    Failed failed_;
    SocialNetworkAccess access_;
    std::shared_ptr<int> running_;  // answers of earlier requests find another one, or none
};

}  // namespace kestrova::social

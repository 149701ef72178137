#pragma once

#include "foundation/date_time.h"
#include "foundation/enum.h"

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace kestrova::platform {

struct SocialNetworkUser {
    std::string Id;
    std::string FirstName;
    std::string LastName;
    std::string Picture;  // URL

    std::string FullName() const { return FirstName + ' ' + LastName; }
};

/// Errors of a social network, or of the game while it handles an answer (ApplicationError).
ENUM(SocialNetworkErrorType, AccessTokenReceiveFailed = 1, CantReceiveFriendsList, CantReceiveUsers,
     CantGetInfoAboutGroupMembership, CantJoinGroup, CantSendAppRequest, ApplicationError)
struct SocialNetworkError {
    SocialNetworkErrorType Type{};
    std::string Message;
};

/// Game Center's signature, by which a server verifies the player's identity. Other networks provide a token.
struct SignedIdentity {
    std::string Signature;
    std::string PublicKeyUrl;
    std::string Salt;
    std::uint64_t Timestamp = 0;
};

/// The application id and the end of a login session.
struct SocialSession {
    std::string ApplicationId;
    DateTime ExpiresAt;
};

/// An invitation to play. If Friends is empty, the player chooses them in the network's own window.
struct Invitation {
    std::string Title, Message;  // Title is the caption of that window
    std::vector<std::string> Friends{};
};

/// The SDK of a social network. All callbacks are called later, with an error message or an empty `problem`.
class ISocialNetwork {
public:
    using Done = std::function<void(const std::string& problem)>;
    using Users =
        std::function<void(const std::string& problem, const std::vector<SocialNetworkUser>& users)>;
    using Answer = std::function<void(const std::string& problem, bool isSo)>;

    virtual ~ISocialNetwork() = default;
    virtual void Initialize(Done done) = 0;
    virtual bool IsLoggedIn() const = 0;  // also true after a login in an earlier run
    virtual std::string UserId() const = 0;
    virtual std::string AccessToken() const = 0;
    virtual SignedIdentity Identity() const = 0;
    virtual SocialSession Session() const { return {}; }  // empty if the network does not provide it
    virtual void LogIn(Done done) = 0;
    virtual void LogOut() = 0;
    virtual void AskForPlayer(Users receiver) = 0;
    virtual void AskForFriends(bool whoPlay, Users receiver) = 0;
    virtual void Invite(const Invitation& invitation,
                        Users receiver) = 0;  // `receiver` gets the invited users
    /// Sends a message to a friend who plays. There is no confirmation.
    virtual void Notify(const std::string& friendId, const std::string& message) = 0;
    virtual void CheckGroupMembership(const std::string& groupId, Answer receiver) = 0;
    virtual void JoinGroup(const std::string& groupId, Done done) = 0;
};

/// Google Play, which also has leaderboards and achievements. It does not always provide the player's token.
class IGooglePlayKit : public ISocialNetwork {
public:
    /// Logs the player in as in an earlier run, without a dialogue. Fails if a dialogue would be necessary.
    virtual void LogInSilently(Done done) = 0;
    virtual void ReportScore(const std::string& leaderboard, std::int64_t score, Done done) = 0;
    virtual void CompleteAchievement(const std::string& achievement, Done done) = 0;
    virtual void ShowLeaderboard(const std::string& leaderboard) = 0;  // Google Play's own screen
    virtual void ShowAchievements() = 0;                               // Google Play's own screen
};

}  // namespace kestrova::platform

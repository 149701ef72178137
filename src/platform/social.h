#pragma once

#include "foundation/date_time.h"
#include "foundation/enum.h"

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace kestrova::platform {

struct SocialUser {
    std::string Id;
    std::string FirstName;
    std::string LastName;
    std::string Picture;  // its address

    std::string FullName() const { return FirstName + ' ' + LastName; }
};

/// What a social network could not do, or the game with its answer.
ENUM(SocialNetworkErrorType, AccessTokenReceiveFailed = 1, CantReceiveFriendsList, CantReceiveUsers,
     CantGetInfoAboutGroupMembership, CantJoinGroup, CantSendAppRequest, ApplicationError)
struct SocialNetworkError {
    SocialNetworkErrorType Type{};
    std::string Message;
};

/// By this Game Center proves to a server who the player is. The other networks give a token.
struct SignedIdentity {
    std::string Signature;
    std::string PublicKeyUrl;
    std::string Salt;
    std::uint64_t Timestamp = 0;
};

/// Whose key a login was made with, and how long it holds.
struct SocialSession {
    std::string ApplicationId;
    DateTime ExpiresAt;
};

/// What friends read who shall play, too. Without names the player chooses them in the network's own window.
struct Invitation {
    std::string Title, Message;  // the title is that of the window
    std::vector<std::string> Friends{};
};

/// One social network's programming kit. Every question is answered later, with the reason where it failed.
class ISocialNetworkKit {
public:
    using Done = std::function<void(const std::string& problem)>;
    using Users = std::function<void(const std::string& problem, const std::vector<SocialUser>& users)>;
    using Answer = std::function<void(const std::string& problem, bool isSo)>;

    virtual ~ISocialNetworkKit() = default;
    virtual void Initialize(Done done) = 0;
    virtual bool IsLoggedIn() const = 0;  // also from an earlier run
    virtual std::string UserId() const = 0;
    virtual std::string AccessToken() const = 0;
    virtual SignedIdentity Identity() const = 0;
    virtual SocialSession Session() const { return {}; }  // empty: the network does not tell
    virtual void LogIn(Done done) = 0;
    virtual void LogOut() = 0;
    virtual void AskForPlayer(Users receiver) = 0;
    virtual void AskForFriends(bool whoPlay, Users receiver) = 0;
    virtual void Invite(const Invitation& invitation,
                        Users receiver) = 0;  // the answer names who was invited
    /// A message to one friend who plays. Nobody learns whether he reads it.
    virtual void Notify(const std::string& friendId, const std::string& message) = 0;
    virtual void AskWhetherInGroup(const std::string& groupId, Answer receiver) = 0;
    virtual void JoinGroup(const std::string& groupId, Done done) = 0;
};

/// Google Play also keeps the best scores and what somebody has achieved. It gives the player's token only at times.
class IGooglePlayKit : public ISocialNetworkKit {
public:
    /// As in an earlier run. Whoever would have to be asked stays out.
    virtual void LogInSilently(Done done) = 0;
    virtual void ReportScore(const std::string& leaderboard, std::int64_t score, Done done) = 0;
    virtual void CompleteAchievement(const std::string& achievement, Done done) = 0;
    virtual void ShowLeaderboard(const std::string& leaderboard) = 0;  // its own screen
    virtual void ShowAchievements() = 0;                               // likewise
};

}  // namespace kestrova::platform

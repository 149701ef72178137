#include "foundation/device_clock.h"
#include "foundation/engine_log.h"
#include "foundation/format.h"
#include "foundation/json/register_record.h"
#include "platform/emulated.h"
#include "platform/delayed_calls.h"

#include <algorithm>
#include <array>

namespace kestrova::platform {

namespace {

constexpr double answerSeconds = 0.5;
constexpr int playersCount = 8, othersCount = 60, facesCount = 8;

/// The player's account in the emulated network, stored in the preferences.
struct Account {
    RECORD(Account)
    FIELD(bool, IsLoggedIn)
    FIELD(std::vector<std::string>, Groups)
};
REGISTER_RECORD(Account)

template <class Kit>
class EmulatedSocialNetwork : public Kit {
public:
    using Done = ISocialNetwork::Done;
    using Users = ISocialNetwork::Users;

    EmulatedSocialNetwork(std::string name, Preferences& preferences, std::string facesUrl,
                          double loginSeconds = answerSeconds)
        : name_(std::move(name)),
          facesUrl_(std::move(facesUrl)),
          loginSeconds_(loginSeconds),
          preferences_(preferences),
          account_(preferences.GetObject<Account>(Key())) {}

    void Initialize(Done done) override {
        later_.Call(0, [done] { done(""); });
    }
    bool IsLoggedIn() const override { return account_.IsLoggedIn; }
    std::string UserId() const override { return IsLoggedIn() ? name_ + "-player" : ""; }
    std::string AccessToken() const override { return IsLoggedIn() ? name_ + "-token" : ""; }
    SignedIdentity Identity() const override { return {.Signature = AccessToken(), .Salt = name_}; }
    SocialSession Session() const override {
        constexpr TimeSpan month = TimeSpan::Days(30);
        return {.ApplicationId = name_ + "-application", .ExpiresAt = UtcNow() + month};
    }
    void LogIn(Done done) override {
        later_.Call(loginSeconds_, [this, done] {
            SetLoggedIn(true);
            done("");
        });
    }
    void LogOut() override { SetLoggedIn(false); }
    void AskForPlayer(Users receiver) override {
        SocialNetworkUser player{.Id = name_ + "-player", .FirstName = "Alex", .LastName = "Reed"};
        player.Picture = FaceOf(0);
        Answer(receiver, {player});
    }
    void AskForFriends(bool whoPlay, Users receiver) override {
        std::vector<SocialNetworkUser> friends;
        const int first = whoPlay ? 1 : playersCount + 1, count = whoPlay ? playersCount : othersCount;
        for (int number = first; number < first + count; ++number) friends.push_back(Friend(number));
        Answer(receiver, friends);
    }
    void Invite(const Invitation& invitation, Users receiver) override {
        std::vector<SocialNetworkUser> invited;
        for (const std::string& each : invitation.Friends) invited.push_back({.Id = each});
        if (invited.empty()) {
            EngineLog::Write(LogKind::Log, Format("{0} opens \"{1}\"", name_, invitation.Title));
            // Stands for the friend whom the player would choose
            invited.push_back(Friend(playersCount + 1));
        }
        for (const SocialNetworkUser& each : invited) Tell(each.Id, invitation.Message);
        Answer(receiver, invited);
    }
    void Notify(const std::string& friendId, const std::string& message) override { Tell(friendId, message); }
    void CheckGroupMembership(const std::string& groupId, ISocialNetwork::Answer receiver) override {
        later_.Call(answerSeconds, [this, groupId, receiver] {
            receiver(Problem(), std::ranges::count(account_.Groups, groupId) > 0);
        });
    }
    void JoinGroup(const std::string& groupId, Done done) override {
        later_.Call(answerSeconds, [this, groupId, done] {
            if (IsLoggedIn() && !std::ranges::count(account_.Groups, groupId)) {
                account_.Groups.push_back(groupId);
                Keep();
            }
            done(Problem());
        });
    }

protected:
    void AnswerLater(std::function<void()> action) { later_.Call(answerSeconds, std::move(action)); }
    std::string Problem() const { return IsLoggedIn() ? "" : "Nobody is logged in."; }

private:
    std::string Key() const { return "Emulated" + name_; }
    void Keep() { preferences_.SetObject(Key(), account_); }
    void SetLoggedIn(bool isLoggedIn) {
        if (account_.IsLoggedIn == isLoggedIn) return;
        account_.IsLoggedIn = isLoggedIn;
        Keep();
    }
    std::string FaceOf(int number) const {
        return facesUrl_.empty() ? "" : Format("{0}/{1}.png", facesUrl_, number % facesCount + 1);
    }
    SocialNetworkUser Friend(int number) const {
        static constexpr std::array first = {"Mara", "Jonas", "Lena",  "Tomo", "Amara", "Pavel",
                                             "Noor", "Emil",  "Sofia", "Luca", "Ilse",  "Rafael"};
        static constexpr std::array last = {"Holt",      "Wirth",   "Brook",     "Ariyoshi",
                                            "Okafor",    "Novotny", "Haddad",    "Sandberg",
                                            "Marchetti", "Moreau",  "Vandenberg"};
        const auto index = std::size_t(number - 1);
        return {.Id = Format("{0}-{1}", name_, number),
                .FirstName = first[index % first.size()],
                .LastName = last[index % last.size()],
                .Picture = FaceOf(number)};
    }
    void Tell(const std::string& friendId, const std::string& message) const {
        EngineLog::Write(LogKind::Log, Format("{0} tells {1}: {2}", name_, friendId, message));
    }
    void Answer(const Users& receiver, const std::vector<SocialNetworkUser>& users) {
        later_.Call(answerSeconds, [this, receiver, users] {
            receiver(Problem(), IsLoggedIn() ? users : std::vector<SocialNetworkUser>());
        });
    }

    std::string name_, facesUrl_;
    double loginSeconds_;
    Preferences& preferences_;
    Account account_;
    DelayedCalls later_;
};

/// Forgets the login between two starts, but not the player's consent, so it can log him in silently. It provides a
/// token only after a login with a dialogue.
class EmulatedGooglePlay : public EmulatedSocialNetwork<IGooglePlayKit> {
    using Network = EmulatedSocialNetwork;

public:
    using Network::Network;

    bool IsLoggedIn() const override { return isHere_; }
    std::string AccessToken() const override { return wasAsked_ ? Network::AccessToken() : ""; }
    void LogIn(Done done) override {
        Network::LogIn([this, done](const std::string& problem) {
            isHere_ = wasAsked_ = problem.empty();
            done(problem);
        });
    }
    void LogInSilently(Done done) override {
        AnswerLater([this, done] {
            isHere_ = Network::IsLoggedIn();
            done(Problem());
        });
    }
    void LogOut() override { isHere_ = false; }
    void ReportScore(const std::string& leaderboard, std::int64_t score, Done done) override {
        LogAndConfirm(Format("{0}: {1}", leaderboard, score), done);
    }
    void CompleteAchievement(const std::string& achievement, Done done) override {
        LogAndConfirm(achievement, done);
    }
    void ShowLeaderboard(const std::string& leaderboard) override { LogAndConfirm("shows " + leaderboard); }
    void ShowAchievements() override { LogAndConfirm("shows achievements"); }

private:
    void LogAndConfirm(const std::string& what, Done done = [](const std::string&) {}) {
        EngineLog::Write(LogKind::Log, "Google Play " + what);
        AnswerLater([this, done] { done(Problem()); });
    }

    bool isHere_ = false, wasAsked_ = false;
};

}  // namespace

std::unique_ptr<ISocialNetwork> MakeEmulatedSocialNetwork(const std::string& name, Preferences& preferences,
                                                          const std::string& facesUrl, double loginSeconds) {
    return std::make_unique<EmulatedSocialNetwork<ISocialNetwork>>(name, preferences, facesUrl, loginSeconds);
}
std::unique_ptr<IGooglePlayKit> MakeEmulatedGooglePlay(Preferences& preferences, const std::string& facesUrl,
                                                       double loginSeconds) {
    return std::make_unique<EmulatedGooglePlay>("GooglePlay", preferences, facesUrl, loginSeconds);
}

}  // namespace kestrova::platform

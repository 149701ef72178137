#include "foundation/engine_log.h"
#include "platform/emulated.h"
#include "platform/later.h"

#include <set>

namespace kestrova::platform {

namespace {

constexpr double videoSeconds = 3;
constexpr double answerSeconds = 0.5;

class EmulatedAdverts : public IAdverts {
public:
    void Initialize(const Settings&) override {
        later_.Call(answerSeconds, [this] { Initialized.Raise(); });
    }
    void Load(const std::string&) override {
        later_.Call(answerSeconds, [this] {
            isReady_ = true;
            Loaded.Raise();
        });
    }
    bool IsReady(const std::string&) const override { return isReady_; }
    void Show(const std::string&, const std::string&, const std::string&) override {
        if (!std::exchange(isReady_, false)) return NotShown.Raise("No video is loaded.");
        later_.Call(videoSeconds, [this] {
            Watched.Raise();
            Closed.Raise();
        });
    }

private:
    bool isReady_ = false;
    Later later_;
};

class EmulatedSocialNetwork : public ISocialNetworkKit {
public:
    explicit EmulatedSocialNetwork(std::string name) : name_(std::move(name)) {}

    void Initialize(Done done) override {
        later_.Call(0, [done] { done(""); });
    }
    bool IsLoggedIn() const override { return isLoggedIn_; }
    std::string UserId() const override { return isLoggedIn_ ? name_ + "-player" : ""; }
    std::string AccessToken() const override { return isLoggedIn_ ? name_ + "-token" : ""; }
    SignedIdentity Identity() const override { return {.Signature = AccessToken(), .Salt = name_}; }
    void LogIn(Done done) override {
        later_.Call(answerSeconds, [this, done] {
            isLoggedIn_ = true;
            done("");
        });
    }
    void LogOut() override { isLoggedIn_ = false; }
    void AskForPlayer(Users receiver) override { Answer(receiver, {UserNamed("player", "Alex", "Reed")}); }
    void AskForFriends(bool whoPlay, Users receiver) override {
        if (whoPlay) Answer(receiver, {UserNamed("1", "Mara", "Holt"), UserNamed("2", "Jonas", "Wirth")});
        else Answer(receiver, {UserNamed("3", "Lena", "Brook")});
    }
    void Invite(const std::string&, const std::vector<std::string>& friends, Users receiver) override {
        std::vector<SocialUser> invited;
        for (const std::string& each : friends) invited.push_back({.Id = each});
        if (friends.empty()) invited.push_back(UserNamed("3", "Lena", "Brook"));
        Answer(receiver, invited);
    }

private:
    SocialUser UserNamed(const std::string& id, const std::string& firstName,
                         const std::string& lastName) const {
        return {.Id = name_ + "-" + id, .FirstName = firstName, .LastName = lastName};
    }
    void Answer(const Users& receiver, const std::vector<SocialUser>& users) {
        later_.Call(answerSeconds, [this, receiver, users] {
            if (isLoggedIn_) receiver("", users);
            else receiver("Nobody is logged in.", {});
        });
    }

    std::string name_;
    bool isLoggedIn_ = false;
    Later later_;
};

class EmulatedNotifications : public INotifications {
public:
    bool HasChannel(const std::string& id) const override { return channels_.contains(id); }
    void AddChannel(const std::string& id, const std::string&, const std::string&) override {
        channels_.insert(id);
    }
    int Schedule(const PhoneNotification& notification) override {
        EngineLog::Write(LogKind::Log, "Notification at " + ToText(notification.At) + ": " +
                                           notification.Title + notification.Text);
        return ++lastNumber_;
    }
    void CancelAll() override {}
    std::optional<std::string> StartedWith() const override { return {}; }

private:
    std::set<std::string> channels_;
    int lastNumber_ = 0;
};

}  // namespace

std::unique_ptr<IAdverts> MakeEmulatedAdverts() { return std::make_unique<EmulatedAdverts>(); }
std::unique_ptr<ISocialNetworkKit> MakeEmulatedSocialNetwork(const std::string& name) {
    return std::make_unique<EmulatedSocialNetwork>(name);
}
std::unique_ptr<INotifications> MakeEmulatedNotifications() {
    return std::make_unique<EmulatedNotifications>();
}

}  // namespace kestrova::platform

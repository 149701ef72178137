#pragma once

#include "foundation/event.h"
#include "foundation/timed_cache.h"
#include "platform/delayed_calls.h"
#include "platform/social.h"

#include <map>
#include <memory>

namespace kestrova::platform {

/// A social network with a cache: the player and his friends are requested every half an hour at most. Requests without
/// an answer end with an error after a timeout.
class SocialNetworkManager : public ISocialNetwork {
public:
    explicit SocialNetworkManager(std::unique_ptr<ISocialNetwork> kit) : kit_(std::move(kit)) {}

    Event<> UsersUpdated;   // new data of the player or his friends
    Event<> GroupsUpdated;  // new data about the player's groups

    /// Finds the player himself or a friend who plays. Null if the user is unknown.
    const SocialNetworkUser* FindFriend(std::string_view userId) const;
    const std::vector<SocialNetworkUser>& GetFriendsInApp() const { return friendsInApp_.Value; }
    const std::vector<SocialNetworkUser>& GetFriendsNotInApp() const { return friendsNotInApp_.Value; }
    bool IsGroupMember(const std::string& groupId) const;

    void Initialize(Done done) override { kit_->Initialize(std::move(done)); }
    bool IsLoggedIn() const override { return kit_->IsLoggedIn(); }
    std::string UserId() const override { return kit_->UserId(); }
    std::string AccessToken() const override { return kit_->AccessToken(); }
    SignedIdentity Identity() const override { return kit_->Identity(); }
    SocialSession Session() const override { return kit_->Session(); }
    /// The player logs in outside the game. If he has returned to the game and the login has not ended after a while,
    /// it counts as cancelled.
    void LogIn(Done done) override;
    void LogOut() override;
    void AskForPlayer(Users receiver) override;
    void AskForFriends(bool whoPlay, Users receiver) override;
    void Invite(const Invitation& invitation, Users receiver) override {
        kit_->Invite(invitation, std::move(receiver));
    }
    void Notify(const std::string& friendId, const std::string& message) override {
        kit_->Notify(friendId, message);
    }
    void CheckGroupMembership(const std::string& groupId, Answer receiver) override;
    /// After a timeout `done` gets an error. It is called a second time if the player joins the group later.
    void JoinGroup(const std::string& groupId, Done done) override;

protected:
    ISocialNetwork& InnerKit() { return *kit_; }

private:
    static constexpr TimeSpan lifetime = TimeSpan::Minutes(30);
    using People = TimedCache<std::vector<SocialNetworkUser>>;
    Users MakeCachingReceiver(People& memory, Users receiver);
    TimedCache<bool>& Group(const std::string& id) { return groups_.try_emplace(id, lifetime).first->second; }
    void StoreMembership(const std::string& groupId, bool isMember);
    void EndLogIn(int number, const std::string& problem);

    People player_{lifetime}, friendsInApp_{lifetime}, friendsNotInApp_{lifetime};
    std::map<std::string, TimedCache<bool>> groups_;  // whether the player is a member, by group id
    int session_ = 0;  // increased by each logout: earlier requests concern another account
    Done logIn_;
    int logInNumber_ = 0;
    Connection focus_;
    DelayedCalls later_;
    std::unique_ptr<ISocialNetwork> kit_;  // last, so it is destroyed first: it may still call back
};

}  // namespace kestrova::platform

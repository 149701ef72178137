#pragma once

#include "foundation/event.h"
#include "foundation/remembered.h"
#include "platform/later.h"
#include "platform/social.h"

#include <map>
#include <memory>

namespace kestrova::platform {

/// A social network with a memory: who the player is there and who his friends are, it asks every half an hour at most.
/// Whoever waits for an answer that does not come hears so after a while.
class SocialNetworkManager : public ISocialNetworkKit {
public:
    explicit SocialNetworkManager(std::unique_ptr<ISocialNetworkKit> kit) : kit_(std::move(kit)) {}

    Event<> Learnt;        // who the player is, or who his friends are
    Event<> GroupsLearnt;  // in which of them he is

    /// Whoever plays, or the player himself. None: nobody has told of him.
    const SocialUser* FindFriend(std::string_view userId) const;
    const std::vector<SocialUser>& GetFriendsInApp() const { return friendsInApp_.Value; }
    const std::vector<SocialUser>& GetFriendsNotInApp() const { return friendsNotInApp_.Value; }
    bool IsGroupMember(const std::string& groupId) const;

    void Initialize(Done done) override { kit_->Initialize(std::move(done)); }
    bool IsLoggedIn() const override { return kit_->IsLoggedIn(); }
    std::string UserId() const override { return kit_->UserId(); }
    std::string AccessToken() const override { return kit_->AccessToken(); }
    SignedIdentity Identity() const override { return kit_->Identity(); }
    SocialSession Session() const override { return kit_->Session(); }
    /// The player logs in outside the game. Whoever is back for a while and still not logged in has given up.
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
    void AskWhetherInGroup(const std::string& groupId, Answer receiver) override;
    /// `done` may hear that there is no answer, and later still that the player has joined.
    void JoinGroup(const std::string& groupId, Done done) override;

protected:
    ISocialNetworkKit& InnerKit() { return *kit_; }

private:
    static constexpr TimeSpan lifetime = TimeSpan::Minutes(30);
    using People = Remembered<std::vector<SocialUser>>;
    Users Remembering(People& memory, Users receiver);
    Remembered<bool>& Group(const std::string& id) { return groups_.try_emplace(id, lifetime).first->second; }
    void TakeMembership(const std::string& groupId, bool isMember);
    void EndLogIn(int number, const std::string& problem);

    People player_{lifetime}, friendsInApp_{lifetime}, friendsNotInApp_{lifetime};
    std::map<std::string, Remembered<bool>> groups_;  // whether he is in them
    int session_ = 0;  // what was asked before the last logout tells of somebody else
    Done logIn_;
    int logInNumber_ = 0;
    Connection focus_;
    Later later_;
    std::unique_ptr<ISocialNetworkKit> kit_;  // goes first: it still has answers to give
};

}  // namespace kestrova::platform

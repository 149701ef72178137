#include "model/player/player.h"
#include "tests/startup/startup_fixture.h"

namespace kestrova::startup {
namespace {

using platform::SocialUser;

/// A player in his base whose friends are in Facebook.
class FriendsEndToEnd : public StartupTest {
protected:
    FriendsEndToEnd() : StartupTest(local_server::StartPreset::Late) {
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
        Connections().Connect(SocialNetworkName::Facebook);
        EXPECT_TRUE(Runs([&] { return !Connections().GetFriendsStats().empty(); }));
    }
    static model::SocialConnections& Connections() {
        return GameContext::Get<model::Player>().SocialConnections;
    }
    static std::string NameOf(const model::PlayerSocialIdentity& who) {
        const SocialUser* const user = Connections().GetSocialUser(who);
        return user ? user->FirstName : "";
    }
};

TEST_F(FriendsEndToEnd, EverybodyOnTheServersListHasANameUntilTheLogout) {
    const auto friends = Connections().GetFriendsStats();
    EXPECT_EQ(friends.size(), 8);
    for (const model::PlayerStats& each : friends) EXPECT_NE(NameOf(each.PlayerSocialIdentity), "");
    EXPECT_EQ(NameOf(Connections().SocialIdentity()), "Alex");
    EXPECT_EQ(NameOf({}), "");
    Connections().Disconnect(SocialNetworkName::Facebook);
    EXPECT_EQ(NameOf(friends[0].PlayerSocialIdentity), "");
    EXPECT_TRUE(Connections().GetFriendsStats().empty());
}

TEST_F(FriendsEndToEnd, ASecondVisitAsksNobodyAndSaysWhoseArmyItIs) {
    std::vector<std::string> visited;
    const Connection link = Connections().FriendArmyLoaded.Connect(
        [&](const std::string& whose, const std::vector<model::SoldierData>& army) {
            EXPECT_FALSE(army.empty());
            visited.push_back(whose);
        });
    const std::string id = Connections().GetFriendsStats()[2].PlayerGameId;
    Connections().LoadFriendArmy(id);
    ASSERT_TRUE(Runs([&] { return visited.size() == 1; }));
    Connections().LoadFriendArmy(id);
    EXPECT_EQ(visited, std::vector(2, id));
    EXPECT_EQ(TimesAsked("GET /api/social/friends/" + id), 1);
}

TEST_F(FriendsEndToEnd, AGroupPaysOnce) {
    ThisPlatform.OpenLink = [](const std::string&) { return true; };
    const int before = GameContext::Get<model::Player>().Resources.Money().Real;
    const auto groups = Connections().AvailableGroups();
    ASSERT_EQ(groups.size(), 1);
    Connections().Join(groups[0]);
    ASSERT_TRUE(Runs([&] { return Connections().AvailableGroups().empty(); }));
    ASSERT_TRUE(Runs([&] { return GameContext::Get<model::Player>().Resources.Money().Real > before; }));
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(Runs([&] { return TimesAsked("POST /api/account/facebook/login") == 1; }));
    EXPECT_TRUE(Connections().AvailableGroups().empty());
}

/// A network that answers when the test says so.
struct SlowNetwork : platform::ISocialNetworkKit {
    void Initialize(Done) override {}
    bool IsLoggedIn() const override { return IsIn; }
    std::string UserId() const override { return "me"; }
    std::string AccessToken() const override { return "token"; }
    platform::SignedIdentity Identity() const override { return {}; }
    void LogIn(Done done) override { LoggedIn = std::move(done); }
    void LogOut() override { IsIn = false; }
    void AskForPlayer(Users receiver) override { receiver("", {{.Id = "me"}}); }
    void AskForFriends(bool whoPlay, Users receiver) override {
        ++TimesAsked;
        receiver("", whoPlay ? Playing : Others);
    }
    void Invite(const std::string&, const std::vector<std::string>&, Users) override {}
    void Notify(const std::string&, const std::string&) override {}
    void AskWhetherInGroup(const std::string&, Answer) override {}
    void JoinGroup(const std::string&, Done) override {}

    Done LoggedIn;
    bool IsIn = false;
    int TimesAsked = 0;
    std::vector<SocialUser> Playing{{.Id = "1"}}, Others{{.Id = "2"}, {.Id = "3"}};
};

class SocialNetworkMemory : public CoreTest {
protected:
    SocialNetworkMemory() {
        auto kit = std::make_unique<SlowNetwork>();
        Kit = kit.get();
        Network = std::make_unique<platform::SocialNetworkManager>(std::move(kit));
    }
    ~SocialNetworkMemory() override { ServerTime::UpdateServerDeltaTime(UtcNow(), {}); }
    void Ask(bool whoPlay) {
        Network->AskForFriends(whoPlay, [](const std::string&, const auto&) {});
    }

    SlowNetwork* Kit;
    std::unique_ptr<platform::SocialNetworkManager> Network;
};

TEST_F(SocialNetworkMemory, FriendsAreAskedForEveryHalfHour) {
    Ask(true);
    Ask(true);
    EXPECT_EQ(Kit->TimesAsked, 1);
    Ask(false);  // has a time of its own
    EXPECT_EQ(Kit->TimesAsked, 2);
    ServerTime::UpdateServerDeltaTime(UtcNow() + TimeSpan::Minutes(31), {});
    Kit->Playing.push_back({.Id = "2"});  // has begun to play
    Ask(true);
    EXPECT_EQ(Kit->TimesAsked, 3);
    EXPECT_EQ(Network->GetFriendsNotInApp().size(), 1);
    Network->LogOut();
    EXPECT_FALSE(Network->FindFriend("1"));
    Ask(true);
    EXPECT_EQ(Kit->TimesAsked, 4);
}

TEST_F(SocialNetworkMemory, WhoeverIsBackWithoutALoginHasGivenUp) {
    std::vector<std::string> problems;
    Network->LogIn([&](const std::string& problem) { problems.push_back(problem); });
    Step(20);
    EXPECT_TRUE(problems.empty());  // he is still writing his password
    Game.FocusChanged.Raise(true);
    Step(9);
    EXPECT_TRUE(problems.empty());
    Step(2);
    EXPECT_EQ(problems, std::vector<std::string>{"Failed To Receive Token"});
    Kit->IsIn = true;
    Kit->LoggedIn("");  // too late
    EXPECT_FALSE(Network->IsLoggedIn());
    EXPECT_EQ(problems.size(), 1);
}

}  // namespace
}  // namespace kestrova::startup

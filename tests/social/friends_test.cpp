#include "battle/field/battle_visualizer.h"
#include "battle/screens/battle_setup_screen.h"
#include "battle/screens/battle_visualization_screen.h"
#include "model/player/player.h"
#include "social/battle_help/friends_help_screen.h"
#include "social/friends/invitations.h"
#include "social/friends/popup_invite_friends.h"
#include "tests/startup/startup_fixture.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/friends.h"

namespace kestrova::startup {
namespace {

using platform::SocialNetworkUser;

/// A player in the base who is connected to Facebook and has friends there.
class FriendsEndToEnd : public StartupTest {
protected:
    explicit FriendsEndToEnd(local_server::StartPreset start = local_server::StartPreset::Late)
        : StartupTest(start) {
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
        Connections().Connect(SocialNetworkName::Facebook);
        EXPECT_TRUE(RunsUntil([&] { return !Connections().GetFriendsStats().empty(); }));
    }
    static model::SocialConnections& Connections() { return model::ThePlayer().SocialConnections; }
    static std::string NameOf(const model::PlayerSocialIdentity& who) {
        const SocialNetworkUser* const user = Connections().GetSocialUser(who);
        return user ? user->FirstName : "";
    }
};

TEST_F(FriendsEndToEnd, AllFriendsHaveNamesUntilTheLogout) {
    const auto friends = Connections().GetFriendsStats();
    EXPECT_EQ(friends.size(), 8);
    for (const model::PlayerStats& each : friends) EXPECT_NE(NameOf(each.PlayerSocialIdentity), "");
    EXPECT_EQ(NameOf(Connections().SocialIdentity()), "Alex");
    EXPECT_EQ(NameOf({}), "");
    Connections().Disconnect(SocialNetworkName::Facebook);
    EXPECT_EQ(NameOf(friends[0].PlayerSocialIdentity), "");
    EXPECT_TRUE(Connections().GetFriendsStats().empty());
}

TEST_F(FriendsEndToEnd, AFriendsArmyIsRequestedOnce) {
    std::vector<std::string> visited;
    const Connection link = Connections().FriendArmyLoaded.Connect(
        [&](const std::string& whose, const std::vector<model::SoldierData>& army) {
            EXPECT_FALSE(army.empty());
            visited.push_back(whose);
        });
    const std::string id = Connections().GetFriendsStats()[2].PlayerGameId;
    Connections().LoadFriendArmy(id);
    ASSERT_TRUE(RunsUntil([&] { return visited.size() == 1; }));
    Connections().LoadFriendArmy(id);
    EXPECT_EQ(visited, std::vector(2, id));
    EXPECT_EQ(RequestCount("GET /api/social/friends/" + id), 1);
}

TEST_F(FriendsEndToEnd, AGroupIsRewardedOnce) {
    ThisPlatform.OpenLink = [](const std::string&) { return true; };
    const int before = model::ThePlayer().Resources.Money().Real;
    const auto groups = Connections().AvailableGroups();
    ASSERT_EQ(groups.size(), 1);
    Connections().Join(groups[0]);
    ASSERT_TRUE(RunsUntil([&] { return Connections().AvailableGroups().empty(); }));
    ASSERT_TRUE(RunsUntil([&] { return model::ThePlayer().Resources.Money().Real > before; }));
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount("POST /api/account/facebook/login") == 1; }));
    EXPECT_TRUE(Connections().AvailableGroups().empty());
    Connections().Disconnect(SocialNetworkName::Facebook);
    Connections().Connect(SocialNetworkName::Facebook);
    ASSERT_TRUE(RunsUntil([&] { return !Connections().GetFriendsStats().empty(); }));
    EXPECT_TRUE(Connections().AvailableGroups().empty());
}

TEST_F(FriendsEndToEnd, AnInvitedFriendIsListedAgainAfterAWeek) {
    std::vector<SocialNetworkUser> friends;
    for (int id = 0; id < 60; ++id) friends.push_back({.Id = std::to_string(id)});
    const auto first = [&] { return social::Invitations().WhoCanBeInvited(friends).front().Id; };
    EXPECT_EQ(social::Invitations().WhoCanBeInvited(friends).size(), 50);
    social::Invitations().Remember("0");
    EXPECT_EQ(first(), "1");
    ServerTime::UpdateServerDeltaTime(UtcNow() + TimeSpan::Minutes(8 * 24 * 60), {});
    EXPECT_EQ(first(), "0");
    social::Invitations().Remember("0");  // the latest invitation counts
    EXPECT_EQ(first(), "1");
}

/// A player who is connected to Facebook and prepares a battle, with the list of friends' soldiers open.
struct FriendsHelpEndToEnd : FriendsEndToEnd {
    using Screens = ui::MenuScreensController;
    FriendsHelpEndToEnd() : FriendsEndToEnd(local_server::StartPreset::Army) {
        model::Player& player = model::ThePlayer();
        const std::size_t soldiers = player.Army.Soldiers().size();
        // Makes room for a friend's soldier.
        player.Army.SellSoldier(player.Army.Soldiers().back()->Data().Id);
        EXPECT_TRUE(RunsUntil([&] { return player.Army.Soldiers().size() < soldiers && !IsWaiting(); }));
        player.Campaign.InitiateBattle();
        EXPECT_TRUE(IsPrepared());
        ui::ShowFriendsHelp();
        EXPECT_TRUE(RunsUntil([&] { return !Cards().empty(); }));
    }
    bool IsWaiting() const { return Services->RestClient.IsWaiting(); }
    bool IsPrepared() {
        return RunsUntil([] { return Screens::IsCurrent<battle::BattleSetupScreen>() && IsInputFree(); });
    }
    static battle::Battle& Battle() { return *battle::BattleVisualizer::Instance()->CurrentBattle(); }
    static social::FriendsHelpScreen& Screen() { return Screens::GetScreen<social::FriendsHelpScreen>(); }
    static std::vector<Handle<social::FriendSoldierItemView>> Cards() {
        return Screen().Cards->GetAllBelow<social::FriendSoldierItemView>();
    }
};

TEST_F(FriendsHelpEndToEnd, AFriendsSoldierJoinsTheSquadAndFightsInTheNextWave) {
    const std::size_t friends = Battle().FriendsHelp()->AvailableSoldiers().size(),
                      before = Battle().PlayerSquad().AllSoldiers().size();
    Cards()[1]->Object().Get<ui::UIEventButton>()->Click.Raise();
    ASSERT_TRUE(Screen().DetailsView->IsActive());
    Screen().Back();
    ASSERT_TRUE(Screen().ListView->IsActive());
    Cards()[1]->Object().Get<ui::UIEventButton>()->Click.Raise();
    Tap(*Screen().SelectButton);
    ASSERT_TRUE(IsPrepared());
    const auto& squad = Battle().PlayerSquad().AllSoldiers();
    ASSERT_EQ(squad.size(), before + 1);
    const auto helper = std::ranges::find_if(squad, [](const auto& each) { return each->IsFriendSoldier; });
    ASSERT_NE(helper, squad.end());
    EXPECT_TRUE(battle::BattleGrid::Instance()->GetAliveSoldier((*helper)->Identity));
    EXPECT_EQ(Battle().FriendsHelp()->AvailableSoldiers().size(), friends - 1);
    ui::ShowFriendsHelp();
    EXPECT_EQ(Screen().Advice->Text, "There is no place left in the squad");
    Screens::Back();
    ASSERT_TRUE(IsPrepared());
    Tap(*Screens::GetScreen<battle::BattleSetupScreen>().FightButton);
    ASSERT_TRUE(RunsUntil([] { return bool(Battle().LastWave()); }));
    EXPECT_EQ(Battle().LastWave()->PlayerSquadInfo().SoldiersCount(), int(before) + 1);
}

TEST_F(FriendsHelpEndToEnd, TheOnlyNetworkIsConnectedWithoutAQuestionUnlessTheBattleStarts) {
    for (const bool isLate : {false, true}) {
        Connections().Disconnect(SocialNetworkName::Facebook);
        Screens::Back();
        ASSERT_TRUE(IsPrepared());
        ui::ShowFriendsHelp();
        Step();
        EXPECT_FALSE(IsInputFree());
        if (isLate) Battle().Preparation()->PreparationTimeElapsed.Raise();
        EXPECT_TRUE(RunsUntil([] { return Connections().HasConnectedSocialNetworks() && IsInputFree(); }));
        EXPECT_EQ(Screens::IsCurrent<social::FriendsHelpScreen>(), !isLate);
    }
}

TEST_F(FriendsHelpEndToEnd, ALoginDuringTheConnectionDoesNotOpenTheFriendsListLater) {
    Connections().Disconnect(SocialNetworkName::Facebook);
    Screens::Back();
    ASSERT_TRUE(IsPrepared());
    using local_server::FaultKind;
    const std::string connect = "POST /api/account/facebook/connect";
    Server.AddFault({.Match = connect, .Kind = FaultKind::Status, .Value = 401});
    const int logins = RequestCount(Login);
    ui::ShowFriendsHelp();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) > logins; }));
    ASSERT_TRUE(IsPrepared());
    bool isConnected = false;
    const Connection link = Connections().ConnectSucceeded.Connect([&] { isConnected = true; });
    Connections().Connect(SocialNetworkName::Facebook);
    ASSERT_TRUE(RunsUntil([&] { return isConnected; }));
    EXPECT_FALSE(Screens::IsCurrent<social::FriendsHelpScreen>());
}

/// The list may have hundreds of friends.
TEST_F(FriendsHelpEndToEnd, OnlyVisibleSoldiersAreCreated) {
    const auto soldiers = [] {
        const auto cards = Screen().Cards->GetAllBelow<social::FriendSoldierItemView>(Inactive::Included);
        return std::ranges::count_if(
            cards, [](const auto& card) { return card->Soldier->SoldierPivot->ChildCount() > 0; });
    };
    EXPECT_GT(soldiers(), 0);
    EXPECT_LT(soldiers(), int(Battle().FriendsHelp()->AvailableSoldiers().size()));
    Screen().List->JumpTo(1);
    Step();
    Step();
    EXPECT_GT(soldiers(), 0);
    Cards().back()->Object().Get<ui::UIEventButton>()->Click.Raise();
    EXPECT_EQ(soldiers(), 0);
}

TEST_F(FriendsHelpEndToEnd, TheStrongestSoldiersComeFirstAndTheListKeepsItsPosition) {
    const auto offers = Battle().FriendsHelp()->AvailableSoldiers();
    EXPECT_TRUE(std::ranges::is_sorted(offers, std::greater(),
                                       [](const auto& each) { return each.SoldierData.Level; }));
    Screen().List->JumpTo(1);
    Step();
    Step();
    const float before = Screen().List->Hidden().Before;
    EXPECT_GT(before, 0);
    Cards().back()->Object().Get<ui::UIEventButton>()->Click.Raise();
    Step();
    Screen().Back();
    Step();
    EXPECT_FLOAT_EQ(Screen().List->Hidden().Before, before);
}

TEST_F(FriendsHelpEndToEnd, TheBattleStartsWhenItsTimeHasComeEvenIfASoldierIsBeingChosen) {
    Cards()[0]->Object().Get<ui::UIEventButton>()->Click.Raise();
    Battle().Preparation()->PreparationTimeElapsed.Raise();
    EXPECT_TRUE(RunsUntil([] { return Screens::IsCurrent<battle::BattleVisualizationScreen>(); }));
    EXPECT_FALSE(Screen().Showcase->ShowcaseCamera->Object().IsActive());
}

TEST_F(FriendsHelpEndToEnd, ASoldierChosenInTheLastMomentIsVisibleInTheBattle) {
    Cards()[0]->Object().Get<ui::UIEventButton>()->Click.Raise();
    Tap(*Screen().SelectButton);
    Battle().Preparation()->PreparationTimeElapsed.Raise();
    ASSERT_TRUE(RunsUntil([] { return Screens::IsCurrent<battle::BattleVisualizationScreen>(); }));
    for (const auto& each : Battle().PlayerSquad().AliveSoldiers())
        EXPECT_TRUE(battle::BattleGrid::Instance()->GetAliveSoldier(each->Identity));
}

/// A social network that the test answers for.
struct SlowNetwork : platform::ISocialNetwork {
    void Initialize(Done) override {}
    bool IsLoggedIn() const override { return IsIn; }
    std::string UserId() const override { return "VK-player"; }
    std::string AccessToken() const override { return "VK-token"; }
    platform::SignedIdentity Identity() const override { return {}; }
    void LogIn(Done done) override { LoggedIn = std::move(done); }
    void LogOut() override { IsIn = false; }
    void AskForPlayer(Users receiver) override { receiver("", {{.Id = UserId()}}); }
    void AskForFriends(bool whoPlay, Users receiver) override {
        ++TimesAsked;
        if (IsSilent) Late = [this, receiver] { receiver("", Playing); };
        else receiver("", whoPlay ? Playing : Others);
    }
    void Invite(const platform::Invitation&, Users) override {}
    void Notify(const std::string&, const std::string&) override {}
    void CheckGroupMembership(const std::string&, Answer) override {}
    void JoinGroup(const std::string&, Done done) override { Joined.push_back(std::move(done)); }

    Done LoggedIn;
    std::vector<Done> Joined;
    std::function<void()> Late;  // answers the last request that was left open
    bool IsIn = false, IsSilent = false;
    int TimesAsked = 0;
    std::vector<SocialNetworkUser> Playing{{.Id = "1"}}, Others{{.Id = "2"}, {.Id = "3"}};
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

TEST_F(SocialNetworkMemory, FriendsAreRequestedEveryHalfHour) {
    Ask(true);
    Ask(true);
    EXPECT_EQ(Kit->TimesAsked, 1);
    Ask(false);  // friends who don't play are cached separately
    EXPECT_EQ(Kit->TimesAsked, 2);
    ServerTime::UpdateServerDeltaTime(UtcNow() + TimeSpan::Minutes(31), {});
    Kit->Playing.push_back({.Id = "2"});  // this friend has started to play
    Ask(true);
    EXPECT_EQ(Kit->TimesAsked, 3);
    EXPECT_EQ(Network->GetFriendsNotInApp().size(), 1);
    Network->LogOut();
    EXPECT_FALSE(Network->FindFriend("1"));
    Ask(true);
    EXPECT_EQ(Kit->TimesAsked, 4);
}

TEST_F(SocialNetworkMemory, ReturningToTheGameWithoutALoginCancelsIt) {
    std::vector<std::string> problems;
    Network->LogIn([&](const std::string& problem) { problems.push_back(problem); });
    Step(20);
    EXPECT_TRUE(problems.empty());  // the player may still be typing the password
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

TEST_F(SocialNetworkMemory, AnUnansweredRequestForFriendsFailsAfterATimeout) {
    Kit->IsSilent = true;
    std::vector<std::string> problems;
    Network->AskForFriends(true,
                           [&](const std::string& problem, const auto&) { problems.push_back(problem); });
    Step(9);
    EXPECT_TRUE(problems.empty());
    Step(2);
    ASSERT_EQ(problems.size(), 1);
    EXPECT_NE(problems[0], "");
    Kit->Late();
    EXPECT_EQ(problems.size(), 1);
    EXPECT_TRUE(Network->FindFriend("1"));  // the late answer is still stored
}

/// A player in a country with VK, which answers only when the test says so.
struct SlowNetworkEndToEnd : StartupTest {
    SlowNetworkEndToEnd() : StartupTest(local_server::StartPreset::Army) {
        ThisPlatform.Device.Country = "UA";
        ThisPlatform.MakeSocialNetwork = [this](const std::string& name) {
            auto kit = std::make_unique<SlowNetwork>();
            if (name == "VK") Kit = kit.get();
            return kit;
        };
    }
    SlowNetwork* Kit = nullptr;
};

TEST_F(SlowNetworkEndToEnd, TheListOfFriendsToInviteStartsWithACompleteRow) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    Kit->Others.resize(12, {.Id = "4"});
    model::SocialConnections& connections = model::ThePlayer().SocialConnections;
    connections.Connect(SocialNetworkName::VK);
    Kit->IsIn = true;
    Kit->LoggedIn("");
    ASSERT_TRUE(RunsUntil([&] { return connections.IsExists(SocialNetworkName::VK); }));
    social::InviteThrough(SocialNetworkName::VK);
    const auto popup = ui::PopupManager::GetPopup<social::PopupInviteFriends>();
    ASSERT_TRUE(RunsUntil([&] { return popup->Rows->GetBelow<ui::ListRow>(); }));
    Step(1);
    const SceneObject& list = *popup->Rows->Parent();
    const Box first = BoundsOf(popup->Rows->GetBelow<ui::ListRow>()->Object(), list);
    EXPECT_LT(first.Max.y, list.Get<Panel>()->LocalBox().Max.y);
}

TEST_F(SlowNetworkEndToEnd, AGroupIsRewardedOnceHoweverLateAndOftenTheNetworkAnswers) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase)) << "the game begins without networks that do not start";
    model::Player& player = model::ThePlayer();
    player.SocialConnections.Connect(SocialNetworkName::VK);
    Kit->IsIn = true;
    Kit->LoggedIn("");
    ASSERT_TRUE(RunsUntil([&] { return player.SocialConnections.IsExists(SocialNetworkName::VK); }));
    const int gold = player.Resources.Money().Real;
    for (int tap = 0; tap < 2; ++tap) {
        ui::JoinGroup(player.SocialConnections.AvailableGroups().at(0), {});
        EXPECT_TRUE(ui::ProgressHUD::Instance()->IsInputBlocked());
        EXPECT_TRUE(RunsUntil(IsInputFree));
    }
    for (const auto& answer : Kit->Joined) answer("");
    EXPECT_TRUE(RunsUntil([&] { return player.Resources.Money().Real > gold; }));
    EXPECT_TRUE(RunsUntil([&] { return !Services->RestClient.IsWaiting(); }));
    EXPECT_EQ(RequestCount("PUT /api/social/joinVkGroup/kestrova"), 1);
}

}  // namespace
}  // namespace kestrova::startup

#include "platform/google_play_social_network.h"
#include "platform/emulated.h"
#include "shop/screens/popup_shop.h"
#include "shop/screens/product_card.h"
#include "shop/shop.h"
#include "social/google_play/google_play_reports.h"
#include "social/friends/connecting.h"
#include "social/friends/popup_social_network_groups.h"
#include "social/friends/popup_social_network_select.h"
#include "tests/startup/startup_fixture.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/friends.h"
#include "ui/show/shop.h"

#include <fstream>

namespace kestrova::startup {
namespace {

using model::ThePlayer, platform::GooglePlaySocialNetwork;

/// A phone on which the game is started several times.
struct GooglePlayTest : CoreTest {
    std::unique_ptr<GooglePlaySocialNetwork> Start() {
        auto network = std::make_unique<GooglePlaySocialNetwork>(
            platform::MakeEmulatedGooglePlay(Preferences, ""), Files, Preferences);
        Do([&](auto done) { network->Initialize(done); });
        return network;
    }
    template <class Deed>
    void Do(Deed deed) {
        bool isDone = false;
        deed([&](const std::string&) { isDone = true; });
        for (int i = 0; i < 50 && !isDone; ++i) Step(0.1);
        EXPECT_TRUE(isDone);
    }

    TempFolder Folder;
    platform::Files Files{Folder.Path};
    platform::Preferences Preferences{Files};
};

TEST_F(GooglePlayTest, GooglePlayStaysLoggedInAcrossRestartsUntilTheLogout) {
    auto network = Start();
    EXPECT_FALSE(network->IsLoggedIn());  // the player has not logged in yet
    Do([&](auto done) { network->LogIn(done); });
    const std::string token = network->AccessToken();
    EXPECT_NE(token, "");
    network.reset();

    network = Start();
    EXPECT_TRUE(network->IsLoggedIn());
    EXPECT_EQ(network->Kit.AccessToken(), "");  // Google Play was not asked for a new token
    EXPECT_EQ(network->AccessToken(), token);
    for (const auto& file : std::filesystem::directory_iterator(Folder.Path)) {
        std::ifstream stream(file.path());
        const std::string text{std::istreambuf_iterator(stream), {}};
        EXPECT_EQ(text.find(token), text.npos) << file.path();
    }
    network->LogOut();
    network.reset();

    EXPECT_FALSE(Start()->IsLoggedIn());
}

TEST_F(GooglePlayTest, ADamagedKeyOnlyLosesTheOldSecrets) {
    const platform::Secrets secrets(Files);
    secrets.Set("token", "old");
    Files.Write("SecretsKey.xml", "<RSAKey");
    EXPECT_EQ(secrets.Get("token"), "");
    secrets.Set("token", "new");
    EXPECT_EQ(secrets.Get("token"), "new");
}

/// The phone counts the whole time outside the game in the first frame after the return.
TEST_F(GooglePlayTest, ALoginOutsideTheGameMayTakeLongButNotForEver) {
    GameClock().LongestFrame = 0.1f;
    for (const double answersAfter : {5, 1000}) {
        platform::SocialNetworkManager network(
            platform::MakeEmulatedSocialNetwork("Facebook", Preferences, "", answersAfter));
        std::vector<std::string> problems;
        network.LogIn([&](const std::string& problem) { problems.push_back(problem); });
        Game.FocusChanged.Raise(false);
        Game.FocusChanged.Raise(true);
        Step(60);
        EXPECT_TRUE(problems.empty());
        for (int i = 0; i < 110; ++i) Step(0.1);
        ASSERT_EQ(problems.size(), 1u);
        EXPECT_EQ(problems[0].empty(), answersAfter < 10);
    }
}

struct GroupsTest : StartupTest {
    GroupsTest() : StartupTest(local_server::StartPreset::Late) {
        ThisPlatform.OpenLink = [](const std::string&) { return true; };
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
    }
    static std::shared_ptr<shop::ShopProduct> FirstProduct() {
        return shop::TheShop().GetShopProducts(ui::ShopProductType::Resource).front();
    }
};

TEST_F(GroupsTest, AGroupIsAProductOfTheShopWhileItCanBeJoined) {
    const std::string first = FirstProduct()->Name();
    ThePlayer().SocialConnections.Connect(SocialNetworkName::Facebook);
    ASSERT_TRUE(RunsUntil([&] { return FirstProduct()->Name() != first; }));
    using Window = social::PopupSocialNetworkGroups;
    EXPECT_TRUE(RunsUntil([] { return ui::PopupManager::IsPopupActive<Window>(); })) << "it comes by itself";
    EXPECT_FALSE(ui::ShowGroupsOnce());
    ui::ShowShop(ui::ShopProductType::Resource);
    const auto card = ui::PopupManager::GetPopup<shop::PopupShop>()->Cards->Cards().front();
    const auto group = FirstProduct();
    const int gold = ThePlayer().Resources.Money().Real;
    bool isJoined = false;
    group->Acquire([&](bool isAcquired) { isJoined = isAcquired; });
    ASSERT_TRUE(RunsUntil([&] { return isJoined; }));
    EXPECT_EQ(ThePlayer().Resources.Money().Real, gold + group->Gain().Money.Real);
    EXPECT_EQ(FirstProduct()->Name(), first);
    EXPECT_EQ(card->Obstacle->Text, "Yours now");
    EXPECT_FALSE(ui::PopupManager::IsPopupActive<Window>()) << "there is nothing left in it";
}

TEST_F(GroupsTest, PhonesListTheNetworksThatAreNotConnected) {
    ThisPlatform.Kind = PlatformKind::Android;
    const auto popup = ui::PopupManager::GetPopup<social::PopupSocialNetworkSelect>();
    for (const std::size_t missing : {2, 1}) {
        social::LogInSomewhere();
        const auto rows = popup->Rows->GetAllBelow<ui::ListRow>();
        ASSERT_EQ(rows.size(), missing);
        Tap(*rows.front()->ActionButton);
        ASSERT_TRUE(RunsUntil([&] { return !popup->IsActive() && IsInputFree(); }));
    }
    EXPECT_EQ(ThePlayer().SocialConnections.GetConnectedNetworksSorted().size(), 2u);
}

TEST_F(GroupsTest, RatingsAndRanksAreSentToGooglePlay) {
    ThisPlatform.Kind = PlatformKind::Android;
    const auto& achievements = GameContext::Get<social::AchievementsController>();
    achievements.LogPlayerRank(PlayerRank::Colonel);
    social::LogInTo(SocialNetworkName::GooglePlay);
    ASSERT_TRUE(
        RunsUntil([] { return ThePlayer().SocialConnections.IsExists(SocialNetworkName::GooglePlay); }));
    ThePlayer().GameRatingUpdated.Raise();
    achievements.LogPlayerRank(PlayerRank::Private);
    achievements.LogPlayerRank(PlayerRank::Major);
    const auto isLogged = [](const std::string& text) {
        return std::ranges::any_of(Log,
                                   [&](const std::string& line) { return line.find(text) != line.npos; });
    };
    EXPECT_TRUE(isLogged(Format("Google Play Rating: {0}", ThePlayer().GameRating())));
    EXPECT_TRUE(isLogged("Google Play Major"));
    EXPECT_FALSE(isLogged("Google Play Colonel")) << "the player has not reached this rank";
}

TEST_F(GroupsTest, AFailedConnectionOrGroupDoesNotBlockThePlayer) {
    const auto isOvercomeBy = [&](const char* login) {
        const int before = RequestCount(login);
        const ui::PopupNotification& notice = *Popups().Notification;
        if (!Shows(notice)) return false;
        Tap(*notice.AcceptButton);
        return RunsUntil([&] { return RequestCount(login) > before; }) && Reaches(SceneName::MilitaryBase) &&
               RunsUntil(IsInputFree) &&
               !GameContext::Get<AuthorizationController>().IsAuthorizationInProgress();
    };
    using local_server::FaultKind;
    Server.AddFault({.Match = "POST /api/account/facebook/connect", .Kind = FaultKind::Status, .Value = 500});
    social::LogInTo(SocialNetworkName::Facebook);
    EXPECT_TRUE(isOvercomeBy(Login));
    social::LogInTo(SocialNetworkName::Facebook);
    ASSERT_TRUE(RunsUntil([] { return !ThePlayer().SocialConnections.AvailableGroups().empty(); }));
    ASSERT_TRUE(RunsUntil(IsInputFree));
    Server.AddFault({.Match = "PUT /api/social/joinFacebookGroup", .Kind = FaultKind::Status, .Value = 500});
    ui::JoinGroup(ThePlayer().SocialConnections.AvailableGroups()[0], {});
    EXPECT_TRUE(isOvercomeBy("POST /api/account/facebook/login"));
    EXPECT_EQ(ThePlayer().SocialConnections.AvailableGroups().size(), 1)
        << "the reward for joining is still due";
}

}  // namespace
}  // namespace kestrova::startup

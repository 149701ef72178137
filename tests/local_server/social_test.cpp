#include "foundation/battle/battle_info.h"
#include "foundation/game/soldier_classes.h"
#include "networking/dto/inbox_dto.h"
#include "tests/local_server/stored_player.h"
#include "tests/local_server/direct_client.h"

#include <gmock/gmock.h>

namespace kestrova::local_server {
namespace {

using namespace networking;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

std::string Credentials(const std::string& network, const std::string& token = "-token") {
    OAuthConnectRequestDTO request;
    request.SocialId = network + "-player";
    request.ClientAccessToken = network + token;
    request.Friends = {network + "-1", network + "-2"};
    return ToJson(request);
}

TEST(LocalServerSocial, ASocialAccountLogsInToItsArmy) {
    DirectClient visitor;
    const std::string connect = "/api/account/facebook/connect", login = "/api/account/facebook/login";
    EXPECT_EQ(visitor.ErrorCodeOf("POST", connect, Credentials("Facebook", "-guess")), 53);
    EXPECT_EQ(visitor.Get<SocialConnectResponseDTO>("POST", connect, Credentials("Facebook")).Balance.Real,
              80);
    EXPECT_EQ(visitor.Get<SocialConnectResponseDTO>("POST", connect, Credentials("Facebook")).Balance.Real,
              80)
        << "one reward";

    OAuthLoginRequestDTO request;
    request.DeviceId = "another device";
    request.SocialId = "Facebook-player";
    request.ClientAccessToken = "Facebook-token";
    const auto answer = visitor.Get<LoginResponseDTO>("POST", login, ToJson(request));
    EXPECT_EQ(answer.Player->Name, "Alpha");
    EXPECT_TRUE(answer.IsAccountChanged);
    request.ClientAccessToken = "";
    EXPECT_EQ(visitor.ErrorCodeOf("POST", login, ToJson(request)), 53);
    request.SocialId = "Vk-player";
    request.ClientAccessToken = "Vk-token";
    EXPECT_EQ(visitor.ErrorCodeOf("POST", login, ToJson(request)), 50);
}

TEST(LocalServerSocial, AnAccountCanMoveToAnotherArmy) {
    DirectClient visitor;
    visitor.Ask("POST", "/api/account/facebook/connect", Credentials("Facebook"));
    visitor.Token = visitor.Register("second", "Bravo").Player->AuthToken;
    const Answer conflict = visitor.Ask("POST", "/api/account/facebook/connect", Credentials("Facebook"));
    const auto refusal = FromJson<ResponseError>(conflict.Body);
    EXPECT_EQ(refusal.Code, ApiErrorCode::SocialAccountSwitchOrRelink);
    EXPECT_EQ(refusal.DeviceArmyName + "/" + refusal.SocialAccountArmyName, "Bravo/Alpha");
    EXPECT_EQ(visitor.Ask("POST", "/api/account/facebook/relink", Credentials("Facebook")).Status, 200);
    const auto known = visitor.Player()->SocialConnections->Facebook;
    EXPECT_TRUE(known && known->InternalId.empty()) << "Alpha has lost it, and has been paid for it";
}

TEST(LocalServerSocial, AfterALoginToAnotherArmyADeviceLoginStillOpensTheDevicesOwn) {
    DirectClient visitor;
    visitor.Ask("POST", "/api/account/facebook/connect", Credentials("Facebook"));
    visitor.Register("second", "Bravo");
    OAuthLoginRequestDTO request;
    request.DeviceId = "second";
    const auto logIn = [&](const std::string& way) {
        return visitor.Get<LoginResponseDTO>("POST", "/api/account/" + way, ToJson(request)).Player->Name;
    };
    request.SocialId = "Facebook-player";
    request.ClientAccessToken = "Facebook-token";
    EXPECT_EQ(logIn("facebook/login"), "Alpha");
    EXPECT_EQ(logIn("device/login"), "Bravo");
}

TEST(LocalServerSocial, AGroupIsRewardedOnceEvenIfItsAccountChangesArmies) {
    DirectClient visitor;
    const std::string alpha = visitor.Token, join = "/api/social/joinFacebookGroup/kestrova";
    const auto use = [&](const std::string& verb) {
        return visitor.Ask("POST", "/api/account/facebook/" + verb, Credentials("Facebook")).Status;
    };
    EXPECT_EQ(use("connect"), 200);
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", join), 0);
    EXPECT_EQ(use("connect"), 200);
    EXPECT_NE(visitor.ErrorCodeOf("PUT", join), 0);

    visitor.Token = visitor.Register("second", "Bravo").Player->AuthToken;
    EXPECT_EQ(use("connect"), 409);
    EXPECT_EQ(use("relink"), 200);
    // A second account for the second army.
    visitor.Ask("POST", "/api/account/vk/connect", Credentials("Vk"));
    visitor.Token = alpha;
    EXPECT_EQ(use("relink"), 200);
    EXPECT_NE(visitor.ErrorCodeOf("PUT", join), 0);
}

TEST(LocalServerSocial, AFriendsSoldierCanBeBorrowedForOneBattle) {
    DirectClient visitor(StartPreset::Army);
    const std::string use = "/api/battles/friends/soldierhelp/Friend1/1";
    visitor.Ask("PUT", "/api/soldiers/6/fighterstatus/False");
    visitor.Ask("POST", "/api/battles/campaign/initiate");
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", use), 153) << "a player without a network has no friends";
    visitor.Ask("POST", "/api/battles/leave");
    visitor.Ask("POST", "/api/account/facebook/connect", Credentials("Facebook"));
    const auto friends = visitor.Get<std::vector<Ref<PlayerStatsDTO>>>("GET", "/api/social/friends/stats");
    ASSERT_THAT(friends, SizeIs(8));
    EXPECT_EQ(friends[1]->FacebookId, "Facebook-2");
    visitor.Ask("POST", "/api/battles/campaign/initiate");
    const auto soldier = visitor.Get<Ref<SoldierInfo>>("PUT", use);
    EXPECT_EQ(soldier->Identity.Id, 255);
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", use), 153) << "once in a while";
    visitor.Ask("POST", "/api/battles/leave");
    EXPECT_THAT(visitor.Player()->Army->Soldiers, SizeIs(6))
        << "the borrowed soldier leaves after the battle";
    const Answer help = visitor.Host.Handle({.Verb = "GET",
                                             .Path = "/api/battles/friends/soldiershelp",
                                             .Query = "requiredConnections=0,2",
                                             .Token = visitor.Token});
    EXPECT_THAT(FromJson<ResponseOk<std::vector<Ref<FriendSoldierHelpDTO>>>>(help.Body).Content, SizeIs(1));
}

TEST(LocalServerSocial, AFriendThanksForASoldierOnceADay) {
    DirectClient visitor;
    const auto comeBack = [&](int hours) {
        visitor.Now = visitor.Now + TimeSpan::Hours(hours);
        const LoginResponseDTO login = visitor.LogIn();
        visitor.Token = login.Player->AuthToken;
        return login.SocialInboxNotifications;
    };
    EXPECT_EQ(comeBack(5), 0) << "no friend is known";
    visitor.Ask("POST", "/api/account/facebook/connect", Credentials("Facebook"));
    EXPECT_EQ(comeBack(3), 0);
    visitor.Now = visitor.Now.Date() + TimeSpan::Days(1);
    EXPECT_EQ(comeBack(1), 1);
    const int stars = visitor.Player()->SkillPoints;
    const auto all = visitor.Get<CollectNotificationResponseDTO>("PUT", "/api/notifications/collectAll");
    EXPECT_EQ(all.SkillPoints, stars + 5);
    EXPECT_EQ(comeBack(5), 0) << "this day's thanks have been collected";
    EXPECT_EQ(comeBack(24), 1);
    EXPECT_EQ(comeBack(24), 1) << "the message of the day before still waits";
}

TEST(LocalServerSocial, TheBoardOfARankShowsArmiesOfAllItsRatings) {
    DirectClient visitor;
    struct Case {
        int Own, Best, Worst;
    };
    for (const Case& each : {Case{850, 899, 500}, {7'100, 9'000, 7'000}}) {
        EditProfile(visitor.Host, [&](ServerProfile& profile) { profile.Player->GameRating = each.Own; });
        const auto armies = visitor.Get<LeaderboardsDTO>("GET", "/api/leaderboards/get").RankLeaderboard;
        EXPECT_EQ(armies.front()->GameRating, each.Best);
        EXPECT_NEAR(armies.back()->GameRating, each.Worst, 50);
    }
}

/// With equal ids, the friend's soldier could not join or would show the recruit's wound.
TEST(LocalServerSocial, RecruitsNeverGetTheIdsOfBorrowedSoldiers) {
    DirectClient visitor;
    visitor.Ask("POST", "/api/army/recruit/0");
    EditProfile(visitor.Host, [](ServerProfile& profile) {
        profile.Player->Army->Soldiers[0]->Id = 254;
        *profile.Player->Money = {1'000, 1'000'000};
    });
    EXPECT_EQ(visitor.Get<SoldierOperationDTO>("POST", "/api/army/recruit/1").Soldier->Id, 256);
}

TEST(LocalServerSocial, ALetterIsCollectedOnce) {
    DirectClient visitor(StartPreset::Late);
    EXPECT_EQ(visitor.LogIn().InboxNotifications, 7) << "all but the message about a stage";
    const auto inbox = visitor.Get<std::vector<Ref<NotificationDTO>>>("GET", "/api/notifications/inbox");
    ASSERT_THAT(inbox, SizeIs(8)) << "one of each kind";
    EXPECT_THAT(visitor.Get<std::vector<Ref<NotificationDTO>>>("GET", "/api/notifications/inbox"), SizeIs(8))
        << "reading is no answer";
    EXPECT_EQ(visitor.LogIn().InboxNotifications, 4) << "only those with a reward still count as new";
    const int gold = visitor.Player()->Money->Real;
    const std::string collect = "/api/notifications/" + inbox[1]->Id + "/collect";
    EXPECT_EQ(visitor.Get<CollectNotificationResponseDTO>("PUT", collect).Balance.Real, gold + 60);
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", collect), 201);
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", "/api/notifications/none/collect"), 200);
    EXPECT_EQ(
        visitor.Get<CollectNotificationResponseDTO>("PUT", "/api/notifications/collectAll").Balance.Real,
        gold + 160);
    EXPECT_EQ(visitor.LogIn().InboxNotifications, 0);
}

TEST(LocalServerSocial, ALetterAnnouncesTheFirstWomanAmongTheRecruits) {
    DirectClient visitor(StartPreset::Army);  // this campaign has already opened her class
    EditProfile(visitor.Host, [](ServerProfile& profile) {
        std::erase_if(profile.Player->Army->Soldiers,
                      [](const auto& each) { return each->Class == SoldierClass::ScoutGirl; });
    });
    const auto countLetters = [&] {
        const auto inbox = visitor.Get<std::vector<Ref<NotificationDTO>>>("GET", "/api/notifications/inbox");
        return std::ranges::count_if(
            inbox, [](const auto& each) { return each.Is(GirlCharactersUnlockedNotificationDTO::Info()); });
    };
    int arrivals = 0;
    for (int shift = 0; shift < 30; ++shift) {
        visitor.Now = visitor.Now + TimeSpan::Hours(8);
        const Ref<PlayerDTO> player = visitor.Player();
        visitor.Token = player->AuthToken;
        const auto& recruits = player->RecruitingField->Rookies;
        arrivals += int(std::ranges::count(recruits, SoldierClass::ScoutGirl,
                                           [](const auto& each) { return each->InitialProfile.Class; }));
        ASSERT_EQ(countLetters(), arrivals > 0) << "after " << arrivals << " women";
    }
    EXPECT_GT(arrivals, 1);
}

TEST(LocalServerSocial, ArmyNamesAreValidatedAndOnlyTheFirstRenameIsFree) {
    DirectClient visitor;
    const auto isValid = [&](const std::string& name) {
        return visitor.Get<ValidateNameResult>("POST", "/api/players/validatename", ToJson(name)).IsValid;
    };
    for (const char* name : {"Two words", "[A].b-1", "ÄäЖжxxxxxxxxx"}) EXPECT_TRUE(isValid(name)) << name;
    for (const char* name : {"", "two  blanks", "a,b", "a/b", "fourteen chars", " x"})
        EXPECT_FALSE(isValid(name)) << name;
    EXPECT_EQ(visitor.Get<RenameResponseDTO>("PUT", "/api/players/rename", R"("Bravo")").Balance.Real, 60)
        << "the first is free";
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", "/api/players/rename", R"("Charlie")"), 70);
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", "/api/players/rename", R"("a/b")"), 115);
}

TEST(LocalServerSocial, AResetClearsArmyAndTutorialButKeepsTheAccount) {
    DirectClient visitor;
    visitor.Ask("POST", "/api/army/recruit/0");
    visitor.Ask("PUT", "/api/players/tutorial/updateprogress/2_Map");
    EXPECT_THAT(*visitor.Player()->TutorialProgress, ElementsAre("2_Map"));
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", "/api/players/tutorial/updateprogress/NoLesson"), 216);
    EXPECT_EQ(visitor.Ask("POST", "/api/players/reset").Status, 200);
    const Ref<PlayerDTO> player = visitor.Player();
    EXPECT_EQ(player->Name, "Alpha");
    EXPECT_THAT(player->Army->Soldiers, IsEmpty());
    EXPECT_THAT(*player->TutorialProgress, IsEmpty());
}

TEST(LocalServerSocial, AResetKeepsTheRemainingPartsOfASupplyPack) {
    DirectClient visitor;
    const auto parts = [&] { return visitor.LogIn().InboxNotifications; };
    visitor.Ask("POST", "/api/shop/purchase",
                R"({"PurchaseProperties":{"receiptData":"{\"Store\":\"Emulated\",\"TransactionID\":\"1\",)"
                R"(\"Payload\":\"com.lumbrook.kestrova.supplypack.austria\"}"}})");
    visitor.Now = visitor.Now + TimeSpan::Hours(2);
    ASSERT_EQ(parts(), 1);
    EXPECT_EQ(visitor.Ask("POST", "/api/players/reset").Status, 200);
    EXPECT_EQ(parts(), 1) << "the part stays in the inbox";
    visitor.Now = visitor.Now + TimeSpan::Days(1);
    EXPECT_EQ(parts(), 2) << "and the next one comes a day later";
}

}  // namespace
}  // namespace kestrova::local_server

#include "foundation/battle/battle_info.h"
#include "foundation/rsa_helper.h"
#include "local_server/battle/log_check.h"
#include "tests/local_server/visitor.h"
#include "tests/temp_folder.h"

#include <gmock/gmock.h>

namespace kestrova::local_server {
namespace {

using namespace networking;
using testing::IsEmpty;
using testing::SizeIs;

TEST(LocalServer, ANewPlayerHasWhatTheFirstMinutesNeed) {
    Visitor visitor;
    const Ref<PlayerDTO> player = visitor.Player();
    EXPECT_EQ(player->Name, "Alpha");
    EXPECT_EQ(*player->Money, (Money{50, 5'000}));
    EXPECT_THAT(player->Army->Soldiers, IsEmpty());
    EXPECT_THAT(player->RecruitingField->Rookies, SizeIs(3));
    EXPECT_TRUE(player->RecruitingField->Timer->IsStarted());
    EXPECT_THAT(player->MilitaryBase->Rooms, SizeIs(4));
    EXPECT_THAT(player->CampaignProgress->Missions.value(), SizeIs(18));
    EXPECT_FALSE(player->BattlePreparingState);
}

TEST(LocalServer, WhatTheClientHasIsNotSentAgain) {
    Visitor visitor;
    const LoginResponseDTO first = visitor.LogIn();
    ASSERT_TRUE(first.Config);
    EXPECT_EQ(first.ServerName, "local");
    LoginRequestDTO request;
    request.ClientConfigVersion = first.Config->Version;
    request.CampaignMissionsVersion = first.Player->CampaignProgress->MissionsVersion;
    const LoginResponseDTO second = visitor.LogIn(request);
    EXPECT_FALSE(second.Config);
    EXPECT_FALSE(second.Player->CampaignProgress->Missions);
    EXPECT_TRUE(visitor.Player()->CampaignProgress->Missions) << "another device has nothing yet";
}

TEST(LocalServer, PlayersOutliveTheServer) {
    const TempFolder folder;
    const auto ask = [&](const std::string& how) {
        Server server({.Store = folder.Path / "players.db", .Document = Visitor::Document()});
        return server.Handle({.Verb = "POST",
                              .Path = "/api/account/device/" + how,
                              .Body = R"({"DeviceId":"device","ArmyName":"Alpha"})"});
    };
    EXPECT_EQ(ask("register").Status, 200);
    EXPECT_EQ(FromJson<ResponseOk<LoginResponseDTO>>(ask("login").Body).Content.Player->Name, "Alpha");
    EXPECT_EQ(FromJson<ResponseError>(ask("register").Body).Code, ApiErrorCode::DeviceAlreadyExist);
}

TEST(LocalServer, OnlySessionsGetIn) {
    Visitor visitor;
    EXPECT_EQ(visitor.Ask("POST", "/api/players/acceptgdpr").Status, 200);
    visitor.Now = visitor.Now + TimeSpan::Hours(25);
    EXPECT_EQ(visitor.Ask("POST", "/api/players/acceptgdpr").Status, 401) << "a day has passed";
    visitor.Token = "guess";
    EXPECT_EQ(visitor.Ask("POST", "/api/players/acceptgdpr").Status, 401);
}

TEST(LocalServer, OnlyTheGameCanSignARegistration) {
    const RSAHelper game(RSAHelper::MakeKey()), stranger(RSAHelper::MakeKey());
    Server server({.PublicKey = game.PublicPem(), .Document = Visitor::Document()});
    RegisterRequestDTO request;
    request.DeviceId = "device";
    request.ArmyName = "Alpha";
    const auto ask = [&](const std::string& signature) {
        request.Signature = signature;
        return server
            .Handle({.Verb = "POST", .Path = "/api/account/device/register", .Body = ToJson(request)})
            .Status;
    };
    for (const std::string& forged : {std::string(), std::string("AAAA"), std::string("no base64!"),
                                      stranger.Sign(request.Data()), game.Sign(request.Data() + ";")})
        EXPECT_EQ(ask(forged), 409) << forged;
    EXPECT_EQ(ask(game.Sign(request.Data())), 200);
}

TEST(LocalServer, UnknownRequestsAreErrorsThatTheClientNotices) {
    Visitor visitor;
    const Answer answer = visitor.Ask("GET", "/api/nonsense");
    EXPECT_EQ(answer.Status, 500);
    EXPECT_EQ(FromJson<ResponseError>(answer.Body).Code, ApiErrorCode::InternalServerError);
    EXPECT_EQ(visitor.Refusal("POST", "/api/account/device/login", "no json"), 102);
    EXPECT_EQ(visitor.Refusal("POST", "/api/account/device/login", R"({"DeviceId":"stranger"})"), 50);
}

TEST(LocalServer, WhatIsRefusedNeverHappened) {
    Visitor visitor;
    const std::string upgradeLivingSpace = "/api/players/improvements/6/upgrade";
    while (visitor.Ask("PUT", upgradeLivingSpace).Status == 200) {}
    const std::string before = ToJson(visitor.LogIn().Player->MilitaryBase);
    EXPECT_EQ(visitor.Refusal("PUT", upgradeLivingSpace), 70);
    EXPECT_EQ(visitor.Refusal("POST", "/api/army/recruit/7"), 133);
    EXPECT_EQ(ToJson(visitor.LogIn().Player->MilitaryBase), before);
}

/// Plays the current mission to its end and checks every log. True: it was won.
bool PlayCampaignMission(Visitor& visitor) {
    auto state = visitor.Get<Ref<BattlePreparingStateDTO>>("POST", "/api/battles/campaign/initiate");
    PlayerBattleDTO battle;
    while (state) {
        battle = visitor.Get<PlayerBattleDTO>("POST", "/api/battles/campaign/continue",
                                              R"({"DefaultTargets":[]})");
        EXPECT_THAT(CheckBattleLog(*state->BattleInfo, *battle.SimulationInfo), IsEmpty())
            << state->MissionId;
        state = battle.Player->BattlePreparingState;
    }
    return battle.SimulationInfo->BattleInfo->AttackerSquad().BattleResult == BattleResult::Win;
}

TEST(LocalServer, ABeginnerWinsTheFirstMissions) {
    Visitor visitor;
    visitor.Get<SoldierOperationDTO>("POST", "/api/army/recruit/0");
    EXPECT_TRUE(PlayCampaignMission(visitor));
    visitor.Get<SoldierOperationDTO>("POST", "/api/army/recruit/1");
    EXPECT_TRUE(PlayCampaignMission(visitor));
    const Ref<PlayerDTO> player = visitor.Player();
    EXPECT_EQ(player->CampaignProgress->MissionId, "CampaignMission_Campaign0_Mission3_1");
    EXPECT_EQ(player->BattlesStats->BattlesWon, 2);
    EXPECT_GT(player->SkillPoints, 30);
}

TEST(LocalServer, AFinishedStageGivesItsChestAndOpensTheNext) {
    Visitor visitor(StartPreset::Army);
    EXPECT_EQ(visitor.Refusal("PUT", "/api/battles/campaign/stagereward/collect"), 218);
    for (int tries = 0; !visitor.Player()->CampaignProgress->IsStageCompleted && tries < 100; ++tries) {
        visitor.Now = visitor.Now + TimeSpan::Hours(12);  // a night of healing
        visitor.Token = visitor.LogIn().Player->AuthToken;
        PlayCampaignMission(visitor);
    }
    EXPECT_THAT(visitor.Get<Ref<InventoryDTO>>("PUT", "/api/battles/campaign/stagereward/collect")->SlotItems,
                SizeIs(1));
    EXPECT_EQ(visitor.Player()->CampaignProgress->CurrentStage, 2);
}

}  // namespace
}  // namespace kestrova::local_server

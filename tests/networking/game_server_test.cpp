#include "foundation/game/chest_qualities.h"
#include "foundation/server_time.h"
#include "local_server/socket_server.h"
#include "networking/components/army_component.h"
#include "networking/components/base_component.h"
#include "networking/components/mission_component.h"
#include "networking/components/player_component.h"
#include "networking/components/shop_component.h"
#include "networking/components/social_connection_component.h"
#include "networking/mapping/entities_dto_mapper.h"
#include "networking/rest_client.h"
#include "networking/server_discovery.h"
#include "tests/engine/core_fixture.h"
#include "tests/local_server/stored_player.h"

#include <gmock/gmock.h>

#include <thread>

namespace kestrova::networking {
namespace {

using local_server::FaultKind;
using local_server::StartPreset;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

/// Records the error messages that the player would see.
struct SeenFailures : IKestrovaOperationsFailureHandler {
    void HandleInternalServerError() override { Story += "internal "; }
    void HandleServiceUnavailable(const std::shared_ptr<Operation>&, const ResponseError*) override {
        Story += "unavailable ";
    }
    void HandleInvalidResponseDataFormat() override { Story += "invalid "; }
    void HandleNewClientVersionIsAvailable() override { Story += "update "; }
    void HandleUnauthorizedError() override { Story += "unauthorized "; }
    void HandleUnkownApiError() override { Story += "unknown "; }
    std::string Story;
};

/// Sends the client's own requests over real sockets to the local server.
class GameServerEndToEnd : public CoreTest {
protected:
    GameServerEndToEnd() {
        Client.HandleLostConnection = [this](const std::shared_ptr<Operation>& operation) {
            Seen.Story += "lost ";
            Lost = operation;
        };
    }
    ~GameServerEndToEnd() override { ServerTime::UpdateServerDeltaTime(UtcNow(), {}); }

    void Start(StartPreset preset) {
        Host = std::make_unique<local_server::Server>(
            local_server::ServerOptions{.Start = preset, .AcceptsDeveloperRequests = true});
        Sockets = std::make_unique<local_server::SocketServer>(*Host);
        Server.ServerUrl = Sockets->Url();
    }
    template <class Condition>
    void RunUntil(Condition condition) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (!condition() && std::chrono::steady_clock::now() < end) {
            Step(0.01);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    /// The answer; empty if the request failed.
    template <class T>
    std::optional<T> Ask(const std::shared_ptr<IAsyncOperation<T>>& operation) {
        Seen.Story.clear();
        std::optional<T> answer;
        const Connection link = operation->Succeeded.Connect([&](const T& result) { answer = result; });
        operation->Send();
        RunUntil([&] { return answer || !Seen.Story.empty(); });
        if (!answer && Seen.Story.empty())
            ADD_FAILURE() << "No answer came: " << (Log.empty() ? "" : Log.back());
        return answer;
    }
    template <class T>
    std::optional<T> Ask(const std::shared_ptr<IRefusableOperation<T>>& operation) {
        return Ask(std::shared_ptr<IAsyncOperation<T>>(operation));
    }

    model::PlayerProfile Register() { return Enter("register"); }
    model::PlayerProfile Enter(const std::string& how) {
        RegisterRequestDTO request;
        request.DeviceId = "device";
        request.ArmyName = "Alpha";
        const auto answer = Ask(MakeOperation<RegistrationResponseDTO>(
            Server, RequestType::POST, "/api/account/device/" + how,
            [](const RegistrationResponseDTO& content) { return content; }, ToJson(request)));
        Server.AuthToken = answer.value().Player->AuthToken;
        ClientConfig::SetCurrent(answer->Config);
        return ToEntity(*answer->Player);
    }

    std::unique_ptr<local_server::Server> Host;
    std::unique_ptr<local_server::SocketServer> Sockets;
    std::unique_ptr<platform::IHttpClient> Http = platform::MakeHttpClient();
    RestClient Client{*Http};
    SeenFailures Seen;
    std::shared_ptr<Operation> Lost;
    ServerAccess Server{.Client = Client, .FailureHandler = Seen, .ClientVersion = "1.0"};
};

TEST_F(GameServerEndToEnd, APlayerRegistersRecruitsASoldierAndWinsABattle) {
    Start(StartPreset::Fresh);
    const auto found = Ask(GetServerUrl(Client, Seen, Sockets->Url(), "1.0", "device"));
    ASSERT_TRUE(found);
    EXPECT_EQ(found->Uri, Sockets->Url());
    EXPECT_THAT(Register()->ArmyData.Soldiers, IsEmpty());
    ASSERT_TRUE(Ask(RecruitmentFieldComponent(Server).RecruitSoldier(0)));

    CampaignComponent campaign(Server);
    auto state = Ask(campaign.InitiateMission()).value_or(nullptr);
    ASSERT_TRUE(state);
    while (state) {
        const auto wave = Ask(campaign.ContinueMission({}));
        ASSERT_TRUE(wave) << Seen.Story;
        EXPECT_THAT(wave->BattleData->SimulationInfo->ActionLogs, Not(IsEmpty()));
        state = wave->Profile->BattlePreparingStateData;
        if (!state)
            EXPECT_EQ(wave->Profile->CampaignProgressData.MissionId, "CampaignMission_Campaign0_Mission2_1");
    }
    EXPECT_FALSE(Ask(ShopComponent(Server).BuyResourceProduct("BankLoan")));
    EXPECT_EQ(Seen.Story, "unknown ") << "there is not enough gold";
}

TEST_F(GameServerEndToEnd, EveryRequestOfTheScreensSucceeds) {
    Start(StartPreset::Late);
    const model::PlayerProfile player = Register();
    local_server::EditProfile(*Host, [](local_server::ServerProfile& profile) {
        *profile.Player->Money = {10'000, 10'000'000};  // enough for any price
    });
    EXPECT_TRUE(player->VipSubscriptionData);
    EXPECT_TRUE(player->VipCampaignProgressData.IsInitialized);
    EXPECT_THAT(Ask(PlayerComponent(Server).GetInboxMessages()).value(), SizeIs(8));
    EXPECT_THAT(Ask(PlayerComponent(Server).GetLeaderboards())->GlobalLeaderboard, SizeIs(51));
    EXPECT_THAT(Ask(SocialConnectionComponent(Server).GetFriendsStats()).value(), SizeIs(8));
    EXPECT_THAT(Ask(SocialConnectionComponent(Server).GetFriendArmy("Friend3"))->Soldiers, SizeIs(6));
    EXPECT_THAT(Ask(ArenaComponent(Server).GetBattleOpponents()).value(), SizeIs(5));
    const auto reports = Ask(BattlesHistoryComponent(Server).GetBattlesReports()).value();
    ASSERT_THAT(reports, SizeIs(1));
    EXPECT_TRUE(Ask(BattlesHistoryComponent(Server).ReplayBattle(reports[0].BattleId)));
    EXPECT_TRUE(Ask(BattlesHistoryComponent(Server).GetOpponent(reports[0].OpponentId)));
    EXPECT_THAT(Ask(ChestComponent(Server).OpenChest(ChestQuality::Elite))->Rewards, Not(IsEmpty()));
    EXPECT_TRUE(Ask(IngameTimeTrackingComponent(Server).TrackIngameTime()));
    EXPECT_TRUE(Ask(AdWatchingRewardComponent(Server).ReceiveTrainSoldierReward(7, 0)));
    EXPECT_TRUE(Ask(ArmyComponent(Server).CompleteEvolution()));
    EXPECT_TRUE(Ask(SoldierComponent(Server).CompleteSoldierHealing(8)));
    EXPECT_TRUE(Ask(MilitaryBaseComponent(Server).UpgradeRoomImprovement(RoomImprovementName::LivingSpace)));
    EXPECT_TRUE(Ask(RecruitmentFieldComponent(Server).GenerateRookies(RookiesGenerationType::PaidAdvanced)));
    EXPECT_EQ(Seen.Story, "");
}

TEST_F(GameServerEndToEnd, EachKindOfFailureReachesItsHandler) {
    struct Case {
        local_server::Fault Fault;
        std::string Story;
    };
    Start(StartPreset::Fresh);
    Register();
    for (const auto& [fault, story] :
         {Case{{.Kind = FaultKind::Code, .Value = 104}, "update "},
          Case{{.Kind = FaultKind::Code, .Value = 70}, "unknown "},
          Case{{.Kind = FaultKind::Status, .Value = 401}, "unauthorized "},
          Case{{.Kind = FaultKind::Status, .Value = 503}, "unavailable "},
          Case{{.Kind = FaultKind::Html}, "invalid "}, Case{{.Kind = FaultKind::Delay, .Value = 50}, ""}}) {
        Host->AddFault(fault);
        EXPECT_EQ(Ask(PlayerComponent(Server).AcceptGDPR()).has_value(), story.empty());
        EXPECT_EQ(Seen.Story, story);
        Client.ClearOperationsQueue();  // the operation would wait until it is repeated
    }
    Host->AddFault({.Kind = FaultKind::Maintenance, .Value = 5});
    EXPECT_TRUE(Ask(GetServerUrl(Client, Seen, Sockets->Url(), "1.0", "device"))->Maintenance);
}

int LevelOf(const model::PlayerProfileData& player, RoomImprovementName name) {
    for (const auto& room : player.MilitaryBaseData.Rooms)
        for (const auto& each : room.Improvements)
            if (each.Name == name) return each.Level;
    return -1;
}

TEST_F(GameServerEndToEnd, AnUpgradeWhoseAnswerWasLostIsNotBoughtTwice) {
    constexpr auto strongBox = RoomImprovementName::StrongBox;
    Start(StartPreset::Army);
    int level = LevelOf(*Register(), strongBox);
    ASSERT_TRUE(Ask(RecruitmentFieldComponent(Server).SynchronizeRookies())) << "there is a kept connection";
    for (const FaultKind kind : {FaultKind::Reset, FaultKind::Drop}) {
        Host->AddFault({.Match = "PUT /api/players/improvements", .Kind = kind});
        EXPECT_FALSE(Ask(MilitaryBaseComponent(Server).UpgradeRoomImprovement(strongBox)));
        EXPECT_EQ(Seen.Story, "lost ");
        Client.ClearOperationsQueue();
        EXPECT_EQ(LevelOf(*Enter("login"), strongBox), ++level) << "once, and not twice";
    }
}

}  // namespace
}  // namespace kestrova::networking

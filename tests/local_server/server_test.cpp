#include "foundation/battle/battle_info.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/gzip.h"
#include "foundation/read_file.h"
#include "foundation/rsa_helper.h"
#include "local_server/endpoint.h"
#include "local_server/socket_server.h"
#include "local_server/soldiers.h"
#include "local_server/store.h"
#include "networking/dto/disk_full_message.h"
#include "networking/dto/server_url.h"
#include "tests/local_server/direct_client.h"
#include "tests/local_server/faulty_disk.h"
#include "tests/local_server/log_check.h"
#include "tests/temp_folder.h"

#include <gmock/gmock.h>
#include <httplib.h>
#include <sqlite3.h>

namespace kestrova::local_server {
namespace {

using namespace networking;
using testing::IsEmpty;
using testing::SizeIs;

TEST(LocalServer, ANewPlayerHasMoneyRecruitsRoomsAndTheCampaign) {
    DirectClient visitor;
    const Ref<PlayerDTO> player = visitor.Player();
    EXPECT_EQ(player->Name, "Alpha");
    EXPECT_EQ(*player->Money, (Money{60, 7'000})) << "with the reward of the opening battle";
    EXPECT_THAT(player->Army->Soldiers, IsEmpty());
    EXPECT_THAT(player->RecruitingField->Rookies, SizeIs(3));
    EXPECT_TRUE(player->RecruitingField->Timer->IsStarted());
    EXPECT_THAT(player->MilitaryBase->Rooms, SizeIs(4));
    const auto rules = DirectClient::Rules();
    const int stages = int(rules.CampaignsConfig().front().StagesConfig.size());
    EXPECT_THAT(player->CampaignProgress->Missions.value(), SizeIs(rules.GetMissionIndex(stages, 0)));
    EXPECT_FALSE(player->BattlePreparingState);
}

TEST(LocalServer, AClientIsNotSentWhatItHasAlready) {
    DirectClient visitor;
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

TEST(LocalServer, AfterALoginToAnotherArmyItsMissionsAreSent) {
    DirectClient visitor(StartPreset::Late);
    const Ref<PlayerDTO> first = visitor.Player();
    visitor.Register("other", "Beta");  // both armies have the same version numbers
    LoginRequestDTO request;
    request.DeviceId = "other";
    request.FarmMissionsVersion = first->FarmProgress->MissionsVersion;
    request.BossMissionsVersion = first->BossProgress->MissionsVersion;
    request.LadderMissionVersion = first->LadderProgress->MissionsVersion;
    request.DailyBossMissionsVersion = first->DailyBossProgress->MissionsVersion;
    request.VipCampaignMissionVersion = first->VipCampaignProgress->MissionsInfo->MissionsVersion;
    const Ref<PlayerDTO> second =
        visitor.Get<LoginResponseDTO>("POST", "/api/account/device/login", ToJson(request)).Player;
    EXPECT_TRUE(second->FarmProgress->Missions);
    EXPECT_TRUE(second->BossProgress->Missions);
    EXPECT_TRUE(second->LadderProgress->Missions);
    EXPECT_TRUE(second->DailyBossProgress->Missions);
    EXPECT_TRUE(second->VipCampaignProgress->MissionsInfo);
}

TEST(LocalServer, ATrainingStillEndsAfterTheClockWasSetBack) {
    DirectClient visitor(StartPreset::Army);
    visitor.Now = visitor.Now + TimeSpan::Days(300);
    visitor.Token = visitor.LogIn().Player->AuthToken;
    visitor.Get<SoldierOperationDTO>("PUT", "/api/soldiers/1/training/start", R"({"Attack":1})");
    visitor.Now = visitor.Now - TimeSpan::Days(299);
    EXPECT_EQ(visitor.Player()->Army->Soldiers[0]->Status, SoldierStatus::Training);
    visitor.Now = visitor.Now + TimeSpan::Days(1);
    EXPECT_EQ(visitor.Player()->Army->Soldiers[0]->Status, SoldierStatus::Ready);
}

TEST(LocalServer, AClockThatWasWrongForAWhileCostsNoSubscription) {
    DirectClient visitor(StartPreset::Late);
    const DateTime before = visitor.Now;
    visitor.Now = DateTime::Of(2000, 1, 1);
    EXPECT_TRUE(visitor.Player()->VipSubscription);
    visitor.Now = before + TimeSpan::Hours(1);
    EXPECT_TRUE(visitor.Player()->VipSubscription);
}

TEST(LocalServer, PlayersSurviveARestartOfTheServer) {
    const TempFolder folder;
    const auto ask = [&](const std::string& how) {
        Server server({.Store = folder.Path / "players.db", .Document = DirectClient::Document()});
        return server.Handle({.Verb = "POST",
                              .Path = "/api/account/device/" + how,
                              .Body = R"({"DeviceId":"device","ArmyName":"Alpha"})"});
    };
    EXPECT_EQ(ask("register").Status, 200);
    EXPECT_EQ(FromJson<ResponseOk<LoginResponseDTO>>(ask("login").Body).Content.Player->Name, "Alpha");
    EXPECT_EQ(FromJson<ResponseError>(ask("register").Body).Code, ApiErrorCode::DeviceAlreadyExist);
}

/// Runs SQL on a server's database, as no server would. Returns the first value of the answer.
std::string RunSql(const std::filesystem::path& file, const char* sql) {
    sqlite3* database = nullptr;
    std::string answer;
    const auto take = [](void* text, int, char** values, char**) {
        static_cast<std::string*>(text)->assign(values[0] ? values[0] : "");
        return 0;
    };
    sqlite3_open(file.c_str(), &database);
    EXPECT_EQ(sqlite3_exec(database, sql, take, &answer, nullptr), SQLITE_OK) << sqlite3_errmsg(database);
    sqlite3_close(database);
    return answer;
}

/// A server with a database file. It can be ended at any moment and starts again with the next request.
struct StoredServer {
    Answer Ask(const std::string& verb, const std::string& path, const std::string& body = {},
               const std::string& id = {}) {
        if (!Running)
            Running.emplace(ServerOptions{
                .Store = File, .Start = Start, .Document = Document, .IsStandalone = IsStandalone});
        return Running->Handle({.Verb = verb, .Path = path, .Token = Token, .Body = body, .Id = id});
    }
    Answer Register(const std::string& device) {
        return Ask("POST", "/api/account/device/register",
                   R"({"ArmyName":"Alpha","DeviceId":")" + device + "\"}");
    }
    Ref<PlayerDTO> LogIn(const std::string& device) {
        const Answer answer = Ask("POST", "/api/account/device/login", R"({"DeviceId":")" + device + "\"}");
        if (answer.Status != 200) return {};
        const Ref<PlayerDTO> player = FromJson<ResponseOk<LoginResponseDTO>>(answer.Body).Content.Player;
        Token = player->AuthToken;
        return player;
    }

    StartPreset Start = StartPreset::Fresh;
    bool IsStandalone = false;
    Ref<ClientConfig> Document = DirectClient::Document();
    TempFolder Folder;
    std::filesystem::path File = Folder.Path / "server.db";
    std::optional<Server> Running;
    std::string Token;
};

TEST(LocalServer, ARepeatedPurchaseRequestIsPaidOnceEvenAfterARestart) {
    StoredServer server;
    server.Register("device");
    server.LogIn("device");
    const auto buy = [&](const std::string& id) {
        return server.Ask("PUT", "/api/shop/buy/vipsubscription/VipSubscription1", {}, id);
    };
    const auto gold = [](const Answer& answer) {
        return FromJson<ResponseOk<PlayerResourcesDTO>>(answer.Body).Content.Balance.Real;
    };
    const int left = gold(buy("first"));
    EXPECT_LT(left, 50);
    server.Running.reset();
    EXPECT_EQ(gold(buy("first")), left);
    EXPECT_EQ(server.LogIn("device")->Money->Real, left);
    EXPECT_EQ(gold(buy("first")), left) << "nor after a new login";
    const std::string phone = server.Token;
    server.LogIn("device");  // on a tablet, where the player continues
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(server.Ask("PUT", "/api/players/strongbox/clean", {}, std::to_string(i)).Status, 200);
    server.Token = phone;
    EXPECT_EQ(gold(buy("first")), left) << "nor after much else";
    const auto buyCash = [&] { server.Ask("PUT", "/api/shop/buy/resource/1/1", {}, "last"); };
    buyCash();
    const int rest = server.LogIn("device")->Money->Real;
    EXPECT_LT(rest, left);
    server.Running->AdvanceClock(TimeSpan::Days(3));
    server.LogIn("device");
    buyCash();
    EXPECT_EQ(server.LogIn("device")->Money->Real, rest) << "nor if the game was open for days";

    server.Token = "nobody";
    EXPECT_EQ(buy("first").Status, 401) << "the answer is the player's alone";
    server.Register("another");
    EXPECT_EQ(server.LogIn("another")->Money->Real, 60);
    EXPECT_EQ(gold(buy("first")), left) << "whose request happened as well";
    EXPECT_EQ(server.LogIn("another")->Money->Real, left);
}

TEST(LocalServer, ARepeatedRequestForTheProfileReturnsTheCurrentOne) {
    StoredServer server{.Start = StartPreset::Late};
    server.Register("device");
    server.LogIn("device");
    const auto upgrade = [&] {
        const Answer answer = server.Ask("PUT", "/api/players/improvements/3/upgrade", {}, "upgrade");
        return FromJson<ResponseOk<Ref<PlayerDTO>>>(answer.Body).Content;
    };
    const int left = upgrade()->Money->Real;
    server.Ask("PUT", "/api/shop/buy/resource/1/1");
    const Ref<PlayerDTO> now = upgrade();
    EXPECT_LT(now->Money->Real, left);
    EXPECT_TRUE(now->FarmProgress->Missions) << "new ones may have been lost with the first answer";
}

/// Cards and missions are most of a profile. Writing them with each request would be slow.
TEST(LocalServer, CardsAndMissionsAreWrittenOnlyWhenTheyChange) {
    StoredServer server{.Start = StartPreset::Late};
    server.Register("device");
    const Ref<PlayerDTO> before = server.LogIn("device");
    RunSql(server.File,
           "CREATE TABLE written(name); CREATE TRIGGER note AFTER INSERT ON lists "
           "BEGIN INSERT INTO written VALUES(new.name); END");
    const auto written = [&] { return RunSql(server.File, "SELECT group_concat(name) FROM written"); };
    EXPECT_EQ(server.Ask("PUT", "/api/players/strongbox/clean").Status, 200);
    EXPECT_EQ(written(), "");
    const std::string first = std::to_string(before->Arsenal->OccupiedSlots.front().Index);
    const std::string sell = "/api/army/arsenal/slots/" + first + "/sellskill";
    StoredServer another{.File = server.File, .Token = server.Token};
    EXPECT_EQ(another.Ask("POST", sell).Status, 200);
    EXPECT_EQ(written(), "Cards");
    EXPECT_EQ(server.Ask("POST", sell).Status, 409) << "another game has sold it";

    server.Running.reset();
    const Ref<PlayerDTO> after = server.LogIn("device");
    EXPECT_EQ(after->Arsenal->OccupiedSlots.size() + 1, before->Arsenal->OccupiedSlots.size());
    EXPECT_EQ(ToJson(after->CampaignProgress), ToJson(before->CampaignProgress));
}

TEST(LocalServer, DatabasesOfOlderServersStillWork) {
    StoredServer server{.Start = StartPreset::Late};
    server.Register("device");
    const Ref<PlayerDTO> before = server.LogIn("device");
    server.Running.reset();
    // Older servers kept a player in one document.
    RunSql(server.File, R"(UPDATE profiles SET document = json_set(document, '$.ListsVersion', 0,
        '$.Player.Arsenal.OccupiedSlots', (SELECT json(document) FROM lists WHERE name = 'Cards'),
        '$.Player.CampaignProgress.Missions', (SELECT json_extract(document, '$.Campaign') FROM lists
        WHERE name = 'Missions')); DROP TABLE lists)");
    for (const char* const login : {"first", "second"}) {
        const Ref<PlayerDTO> after = server.LogIn("device");
        EXPECT_EQ(ToJson(after->Arsenal->OccupiedSlots), ToJson(before->Arsenal->OccupiedSlots)) << login;
        EXPECT_EQ(ToJson(after->CampaignProgress), ToJson(before->CampaignProgress)) << login;
    }
}

/// In older versions there was one league, opponents had no price, and the campaign's enemies weakened with time.
TEST(LocalServer, ProfilesOfOlderVersionsStillWork) {
    StoredServer server{.Start = StartPreset::Late};
    server.Register("device");
    const Ref<PlayerDTO> before = server.LogIn("device");
    server.Running.reset();
    RunSql(server.File, R"(UPDATE profiles SET document = json_set(json_remove(document, '$.CampaignVersion',
        '$.MissionDamage', '$.MissionLostAt', '$.BossesFound', '$.DailyBossRating',
        '$.Player.LadderProgress.Missions[2]', '$.Player.LadderProgress.Missions[1]'),
        '$.MissionOpenedAt', '2026-03-01T12:00:00Z', '$.MissionWear', 1.5, '$.DailyBossLevel', 21,
        '$.Player.CampaignProgress.MissionsVersion', 3,
        '$.Player.RaidProgress.Opponents', json('["Rival_5_940_2"]'),
        '$.Player.LadderProgress.Missions[0].LadderId', 'LadderMission_1_20',
        '$.Player.LadderProgress.Missions[0].Mission.Id', 'LadderMission_1_20'))");
    const Ref<PlayerDTO> after = server.LogIn("device");
    ASSERT_TRUE(after);
    EXPECT_EQ(after->GameRating, before->GameRating);
    EXPECT_EQ(after->CampaignProgress->MissionId, before->CampaignProgress->MissionId);
    EXPECT_THAT(after->CampaignProgress->Missions.value(),
                SizeIs(before->CampaignProgress->Missions->size()));
    for (const std::string& start :
         {std::string("campaign/initiate"), std::string("ladder/initiate/LadderMission_1_20"),
          "farm/initiate/" + after->FarmProgress->Missions->front()->Id,
          "boss/initiate/" + after->BossProgress->Missions->front()->Mission->Id,
          "dailyBoss/" + after->DailyBossProgress->ScheduledBosses.front()->Id + "/stage/0/initiate",
          std::string("battle/initiate/Rival_5_940_2/1")}) {
        EXPECT_EQ(server.Ask("POST", "/api/battles/" + start).Status, 200) << start;
        EXPECT_EQ(server.Ask("POST", "/api/battles/leave").Status, 200) << start;
    }
    const Answer rival = server.Ask("GET", "/api/players/opponent/Rival_5_940_2");
    EXPECT_GT(FromJson<ResponseOk<RaidOpponentDTO>>(rival.Body).Content.PossibleReward.GameRating, 10);
}

TEST(LocalServer, PlayersFollowAConfigurationThatAddsAChestAndDropsWhatTheyHave) {
    StoredServer server{.Start = StartPreset::Late};
    server.Register("device");
    server.LogIn("device");
    server.Ask("POST", "/api/chests/supply/DailyStarChest");
    server.Ask("POST", "/api/shop/purchase", Receipt("supplypack.austria", 1));
    const Ref<PlayerDTO> before = server.LogIn("device");
    const std::string boss = before->DailyBossProgress->ScheduledBosses.at(0)->Id;
    ASSERT_EQ(server.Ask("POST", Format("/api/battles/dailyBoss/{0}/stage/0/initiate", boss)).Status, 200);

    server.Running.reset();
    server.Document = configuration::ReadAuthoredDocument();
    std::erase_if(server.Document->DailyBossMissionsConfig->OpponentsConfig,
                  [&](const auto& each) { return each.BossId == boss; });
    std::erase_if(server.Document->VipSubscriptionsConfig,
                  [&](const auto& each) { return each.Id == before->VipSubscription->Id; });
    server.Document->ShopProductsPresentationConfig->SupplyPacksPresentationConfig.clear();
    for (auto& room : server.Document->MilitaryBaseConfig->Rooms)
        for (auto& improvement : room.ImprovementsConfig) {
            improvement.LevelConfigs.resize(2);
            for (auto& parameter : improvement.Parameters) parameter.Values.resize(2);
        }
    auto& chests = server.Document->ChestProvidersConfig->UnlimitedPaidChestProviders;
    chests.front().Id = "ChestOfTomorrow";
    const Ref<PlayerDTO> after = server.LogIn("device");
    ASSERT_TRUE(after);
    for (const auto& each : after->DailyBossProgress->ScheduledBosses) EXPECT_NE(each->Id, boss);
    EXPECT_EQ(after->BattlePreparingState.As<DailyBossBattlePreparingStateDTO>()->DailyBossId, "")
        << "the client would look for the boss's stages in the configuration";
    EXPECT_EQ(after->VipSubscription->Timer->CompleteTime(), before->VipSubscription->Timer->CompleteTime());
    EXPECT_NO_THROW(
        GameConfigProvider(server.Document).GetVipSubscriptionConfigById(after->VipSubscription->Id));
    EXPECT_EQ(server.Ask("POST", "/api/battles/dailyBoss/continue", "{}").Status, 200)
        << "the battle goes on";
    EXPECT_EQ(ToJson(after->ChestProgress->ChestProviders[0]),
              ToJson(before->ChestProgress->ChestProviders[0]));
    EXPECT_EQ(server.Ask("POST", "/api/chests/supply/ChestOfTomorrow").Status, 200);
    EXPECT_THAT(after->SupplyPackProgress->SupplyPacks, SizeIs(1)) << "its gold is paid";

    server.Running.reset();
    server.Document = configuration::ReadAuthoredDocument();
    server.Document->VipSubscriptionsConfig.clear();
    const Ref<PlayerDTO> withoutVip = server.LogIn("device");
    ASSERT_TRUE(withoutVip);
    EXPECT_FALSE(withoutVip->VipSubscription) << "the game could not tell what it brings";
    for (const auto& each : withoutVip->IngameTimeProgress->PossibleRewards)
        EXPECT_NE(ToJson(each.Reward), ToJson(PlayerReward{})) << "the game could not show " << each.Id;
    server.Register("another device");
    EXPECT_TRUE(server.LogIn("another device")) << "a new player who begins with everything else";
}

TEST(LocalServer, AfterAChangeOfTheRulesNobodyPaysAPriceThatHeHasNotSeen) {
    StoredServer server;
    server.Register("device");
    const int gold = server.LogIn("device")->Money->Real;
    const std::string earlier = server.Token;
    server.Running.reset();
    server.Document = configuration::ReadAuthoredDocument();
    ++server.Document->AdConfig->AdTicketsDayLimit;
    const std::string purchase = "/api/shop/buy/resource/1/1";
    EXPECT_EQ(server.Ask("PUT", purchase).Status, 401) << "the game logs in for the new prices";
    server.LogIn("device");
    const Question again{.Verb = "PUT", .Path = purchase, .Token = server.Token, .EarlierToken = earlier};
    EXPECT_EQ(server.Running->Handle(again).Status, 409);
    EXPECT_EQ(server.LogIn("device")->Money->Real, gold);
    EXPECT_EQ(server.Ask("PUT", purchase).Status, 200);
}

TEST(LocalServer, PlayersKeepTheirPlaceInACampaignThatLosesTheirMissionOrStage) {
    StoredServer server{.Start = StartPreset::Late};
    server.Register("device");
    const auto progress = [&] { return *server.LogIn("device")->CampaignProgress; };
    const std::string mission = progress().MissionId;
    const auto stage = std::size_t(progress().CurrentStage);
    server.Running.reset();
    server.Document = configuration::ReadAuthoredDocument();
    configuration::CampaignConfig& campaign = server.Document->CampaignsConfig.front();
    const std::string last = campaign.StagesConfig.back().Missions.back();
    std::ranges::replace(campaign.StagesConfig.at(stage).Missions, mission, last);
    campaign.StagesConfig.pop_back();
    ++campaign.Version;
    EXPECT_EQ(progress().MissionId, last);
    EXPECT_EQ(server.Ask("POST", "/api/battles/campaign/initiate").Status, 200);
    EXPECT_EQ(server.Ask("POST", "/api/battles/leave").Status, 200);

    server.Running.reset();
    campaign.StagesConfig.resize(stage);
    ++campaign.Version;
    EXPECT_TRUE(progress().IsCompleted);
    EXPECT_EQ(progress().MissionId, campaign.StagesConfig.back().Missions.back());
}

using Strength = Dictionary<BaseParameter, int>;

Ref<ClientConfig> DocumentWith(SoldierClass soldierClass, const Strength& growth) {
    const Ref<ClientConfig> document = configuration::ReadAuthoredDocument();
    for (auto& each : document->SoldierClassesConfig)
        if (each.SoldierClass == soldierClass)
            for (auto& gained : each.BaseParameters) gained.Value = growth.At(gained.BaseParameter);
    return document;
}

/// Parameters that soldiers and recruits of a class have from trainings, beyond those of class, grade and level.
std::vector<int> TrainingsOf(const PlayerDTO& player, SoldierClass soldierClass,
                             const Ref<ClientConfig>& document) {
    const GameConfigProvider rules(document);
    std::vector<int> trainings;
    const auto add = [&](auto& soldier, int level) {
        for (const auto& [parameter, value] : rules.GetBaseParameters(soldierClass, soldier.Grade, level))
            trainings.push_back(ParameterOf(soldier, parameter) - value);
    };
    for (const auto& each : player.Army->Soldiers)
        if (each->Class == soldierClass) add(*each, each->Level);
    for (const auto& each : player.RecruitingField->Rookies)
        if (each->InitialProfile.Class == soldierClass)
            add(each->InitialProfile.InitialStats,
                rules.GetLevel(each->InitialProfile.InitialStats.Experience));
    return trainings;
}

constexpr auto loseGrowth = "UPDATE profiles SET document = json_remove(document, '$.Growth')";
void BecomeOld(StoredServer& server) {  // removes all data that older servers did not store
    server.Running.reset();
    RunSql(server.File, loseGrowth);
    RunSql(server.File, "DELETE FROM lists WHERE name = 'Growth'");
}

/// Without this, armies of old players would stay weaker than those of new ones.
TEST(LocalServer, ChangingAClassInTheConfigurationUpdatesAllItsSoldiers) {
    using enum BaseParameter;
    constexpr SoldierClass trooper = SoldierClass::Trooper;
    const Strength first = {{Attack, 2}, {Defense, 1}, {Accuracy, 1}, {HealthPoints, 1}, {Speed, 5}};
    const Strength other = {{Attack, 1}, {Defense, 4}, {Accuracy, 3}, {HealthPoints, 7}, {Speed, 9}};
    StoredServer server{.Start = StartPreset::Late, .Document = DocumentWith(trooper, first)};
    server.Register("device");
    const Ref<PlayerDTO> before = server.LogIn("device");
    const std::vector<int> trainings = TrainingsOf(*before, trooper, server.Document);
    ASSERT_THAT(trainings, SizeIs(testing::Ge(3 * 5u))) << "one is in hospital, one a recruit";
    EXPECT_EQ(server.Ask("POST", "/api/battles/campaign/initiate").Status, 200);
    BecomeOld(server);
    for (const auto& document : {DirectClient::Document(), DirectClient::Document(),
                                 DocumentWith(trooper, other), DirectClient::Document()}) {
        server.Running.reset();
        server.Document = document;
        const Ref<PlayerDTO> after = server.LogIn("device");
        EXPECT_EQ(TrainingsOf(*after, trooper, document), trainings);
        for (const auto& each : after->BattlePreparingState->BattleInfo->AttackerSquad().AllSoldiers) {
            const auto& army = after->Army->Soldiers;
            const auto own = std::ranges::find(army, each->Identity.Id, &SoldierDTO::Id);
            const auto anew = ToSoldierInfo(**own, Camp::Attacker, GameConfigProvider(document));
            EXPECT_EQ(anew->HealthPoints, each->HealthPoints);
            EXPECT_EQ(anew->Health, each->Health);
        }
        // A trooper who can rise one more level in his grade.
        server.Ask("POST", "/api/army/soldiers/8/levelup");
        server.Running.reset();
        // An older server, running beside this one, writes the profile in between.
        RunSql(server.File, loseGrowth);
    }
    server.LogIn("device");
    server.Running.reset();
    RunSql(server.File, "UPDATE profiles SET document = json_remove(document, '$.Growth.Trooper')");
    EXPECT_EQ(TrainingsOf(*server.LogIn("device"), trooper, server.Document), trainings);
}

TEST(LocalServer, AHeroFromAnOlderVersionWithoutTrainingsGetsFreeOnes) {
    StoredServer server{.Start = StartPreset::Late};
    server.Register("device");
    BecomeOld(server);
    RunSql(server.File,
           "UPDATE profiles SET document = "
           "json_set(document, '$.Player.Army.Soldiers[#-1].Training.Number', 0)");
    const Ref<PlayerDTO> player = server.LogIn("device");
    const SoldierDTO& hero = *player->Army->Soldiers.back();
    ASSERT_TRUE(IsLegendarySoldier(hero.Class));
    EXPECT_GT(hero.FreeTrainingsCount, 0);
}

TEST(LocalServer, WithADamagedDatabaseThePlayerCanRegisterAgain) {
    const std::vector<std::pair<const char*, std::function<void(const std::filesystem::path&)>>> damages{
        {"first page",
         [](const auto& file) {
             std::fstream(file, std::ios::in | std::ios::out | std::ios::binary) << std::string(4096, 'x');
         }},
        {"half", [](const auto& file) { resize_file(file, file_size(file) / 2); }},
        {"row", [](const auto& file) { RunSql(file, "UPDATE profiles SET document = '{\"Player\":7'"); }},
        {"letter",
         [](const auto& file) {
             RunSql(file, "UPDATE profiles SET document = replace(document, 'Money', CAST(x'CD' AS TEXT))");
         }},
        {"army",
         [](const auto& file) {
             RunSql(file, "UPDATE profiles SET document = json_remove(document, '$.Player.Army')");
         }},
        {"list", [](const auto& file) { RunSql(file, "UPDATE lists SET document = '[7'"); }}};
    for (const auto& [what, damage] : damages) {
        SCOPED_TRACE(what);
        StoredServer server;
        server.Register("device");
        server.Running.reset();
        damage(server.File);
        EXPECT_FALSE(server.LogIn("device")) << "the damaged database has lost the player";
        EXPECT_EQ(server.Register("device").Status, 200);
        EXPECT_TRUE(server.LogIn("device"));
    }
}

/// Fills the first page of a table or index with nonsense.
void DamagePage(const std::filesystem::path& file, const std::string& name) {
    const auto number = [&](const std::string& sql) { return std::stoi(RunSql(file, sql.c_str())); };
    const int size = number("PRAGMA page_size");
    const int page = number("SELECT rootpage FROM sqlite_master WHERE name = '" + name + "'");
    std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp((page - 1) * size)
        << std::string(std::size_t(size), 'x');
}

TEST(LocalServer, OnlyTheGamesOwnServerReplacesADamagedStore) {
    StoredServer server{.Start = StartPreset::Army, .IsStandalone = true};
    server.Register("device");
    server.Running.reset();  // writes the log into the file; the next log has only what changes from now on
    server.LogIn("device");
    const std::filesystem::path backup = server.Folder.Path / "backup", log = server.File.string() + "-wal";
    RunSql(server.File, ("VACUUM INTO '" + backup.string() + "'").c_str());
    const std::string army = ToJson(server.LogIn("device")->Army);
    copy_file(log, server.Folder.Path / "log");  // as it remains after a crash
    server.Running.reset();

    DamagePage(server.File, "sqlite_autoindex_replies_1");
    const std::string damaged = ReadTextFile(server.File);
    EXPECT_THROW(server.LogIn("device"), InputOutputError);
    EXPECT_TRUE(ReadTextFile(server.File) == damaged);

    copy_file(backup, server.File, std::filesystem::copy_options::overwrite_existing);
    rename(server.Folder.Path / "log", log);
    for (const char* const attempt : {"first", "second"}) {
        EXPECT_THROW(server.LogIn("device"), InputOutputError) << attempt << ": the log is of another file";
        EXPECT_TRUE(ReadTextFile(server.File) == ReadTextFile(backup)) << attempt;
    }
    remove(log);
    const Ref<PlayerDTO> player = server.LogIn("device");
    ASSERT_TRUE(player);
    EXPECT_EQ(ToJson(player->Army), army);

    RunSql(server.File, "UPDATE profiles SET document = '{'");
    EXPECT_FALSE(server.LogIn("device"));
    EXPECT_EQ(server.Register("device").Status, 409) << "the player waits until his profile is restored";
}

TEST(LocalServer, ARequestCanBeRepeatedOnceAnotherProgramUnlocksTheStore) {
    const FaultyDisk disk;
    StoredServer server{.Start = StartPreset::Late};
    server.Register("device");
    server.LogIn("device");
    sqlite3* other = nullptr;
    sqlite3_open(server.File.c_str(), &other);
    sqlite3_exec(other, "BEGIN IMMEDIATE", nullptr, nullptr, nullptr);
    const auto buy = [&] { return server.Ask("PUT", "/api/shop/buy/resource/1/1", {}, "purchase"); };
    const Answer refusal = buy();
    EXPECT_EQ(refusal.Status, 503);
    EXPECT_NE(FromJson<ResponseError>(refusal.Body).Message, DiskFullMessage);
    sqlite3_close(other);
    EXPECT_EQ(buy().Status, 200);
}

TEST(LocalServer, AnUnreadableStoreIsNeverSetAside) {
    const FaultyDisk disk;
    StoredServer server{.Start = StartPreset::Army};
    server.Register("device");
    const std::string army = ToJson(server.LogIn("device")->Army);
    server.Running.reset();
    const std::string before = ReadTextFile(server.File);
    const auto filesCount = [&] {
        return std::distance(std::filesystem::directory_iterator(server.Folder.Path), {});
    };
    constexpr int always = 1'000'000;
    FaultyDisk::UnreadableTimes = always;
    for (const int firstUnreadable : {0, 1, 1}) {
        FaultyDisk::FirstUnreadable = firstUnreadable;
        EXPECT_THROW(server.LogIn("device"), UnreadableFile) << firstUnreadable;
        EXPECT_TRUE(ReadTextFile(server.File) == before) << firstUnreadable;
    }
    for (const int times : {1, 2, 0}) {
        SCOPED_TRACE(times);
        FaultyDisk::UnreadableTimes = times;
        try {
            server.LogIn("device");
        } catch (const UnreadableFile&) {}
        FaultyDisk::UnreadableTimes = 0;
        const Ref<PlayerDTO> player = server.LogIn("device");
        ASSERT_TRUE(player);
        EXPECT_EQ(ToJson(player->Army), army);
        server.Running.reset();
        EXPECT_EQ(filesCount(), 1) << "nothing was set aside";
    }
}

TEST(LocalServer, AFullDiskStopsThePlayerOnlyUntilThereIsRoom) {
    const FaultyDisk disk;
    StoredServer server{.Start = StartPreset::Late};
    server.Register("device");
    const Ref<PlayerDTO> before = server.LogIn("device");
    const auto buy = [&] { return server.Ask("PUT", "/api/shop/buy/resource/1/1", {}, "purchase"); };
    const auto gold = [](const Answer& answer) {
        return FromJson<ResponseOk<PlayerResourcesDTO>>(answer.Body).Content.Balance.Real;
    };
    FaultyDisk::IsFull = true;
    for (const char* const attempt : {"first", "second"}) {
        const Answer answer = buy();
        EXPECT_EQ(answer.Status, 503) << attempt;
        EXPECT_EQ(FromJson<ResponseError>(answer.Body).Message, DiskFullMessage) << attempt;
    }
    FaultyDisk::IsFull = false;
    const int price = before->Money->Real - gold(buy());
    EXPECT_GT(price, 0);
    server.Running.reset();
    FaultyDisk::IsFull = true;
    EXPECT_THROW(server.LogIn("device"), StorageError) << "no room at the server's start";
    FaultyDisk::IsFull = false;
    EXPECT_EQ(server.LogIn("device")->Money->Real, before->Money->Real - price)
        << "the purchase was paid once";
}

TEST(LocalServer, LostMissionsAreReplacedAndTheArmyIsKept) {
    StoredServer server{.Start = StartPreset::Late};
    server.Register("device");
    const Ref<PlayerDTO> before = server.LogIn("device");
    server.Running.reset();
    RunSql(server.File,
           R"(UPDATE profiles SET document = json_remove(document, '$.Player.LadderProgress.Missions',
        '$.Player.BossProgress.Missions'); UPDATE lists SET document = '{}' WHERE name = 'Missions')");
    const Ref<PlayerDTO> after = server.LogIn("device");
    ASSERT_TRUE(after);
    EXPECT_EQ(ToJson(after->Army), ToJson(before->Army));
    EXPECT_THAT(after->CampaignProgress->Missions.value(),
                SizeIs(before->CampaignProgress->Missions->size()));
    EXPECT_THAT(after->LadderProgress->Missions.value(), SizeIs(3));
}

TEST(LocalServer, ADamagedProfileIsRemovedCompletelyOrNotAtAll) {
    StoredServer server;
    server.Register("device");
    server.Running.reset();
    RunSql(server.File,
           "UPDATE profiles SET document = '{'; CREATE TRIGGER full BEFORE DELETE ON accounts "
           "BEGIN SELECT RAISE(ABORT, 'The disk is full.'); END");
    EXPECT_THROW(server.LogIn("device"), InputOutputError);
    RunSql(server.File, "DROP TRIGGER full");
    EXPECT_FALSE(server.LogIn("device"));
    EXPECT_EQ(server.Register("device").Status, 200) << "the device has no account any more";
}

TEST(LocalServer, AnOlderServerKeepsAProfileThatItCannotRead) {
    StoredServer server{.Start = StartPreset::Army};
    server.Register("device");
    const std::string army = ToJson(server.LogIn("device")->Army);
    server.Running.reset();
    const auto replace = [&](const char* what, const char* by) {
        RunSql(server.File,
               Format("UPDATE profiles SET document = replace(document, '{0}', '{1}')", what, by).c_str());
    };
    replace("BattleConsumableAdRewardDTO", "RewardOfANewerServer");
    for (const char* const attempt : {"first", "second"})
        EXPECT_EQ(server.Ask("POST", "/api/account/device/login", R"({"DeviceId":"device"})").Status, 503)
            << attempt;
    EXPECT_EQ(server.Register("device").Status, 409) << "the device keeps its account";
    replace("RewardOfANewerServer", "BattleConsumableAdRewardDTO");
    const Ref<PlayerDTO> player = server.LogIn("device");
    ASSERT_TRUE(player);
    EXPECT_EQ(ToJson(player->Army), army);
}

TEST(LocalServer, IdsOfPlayersAreNeverUsedAgain) {
    StoredServer server;
    std::set<std::string> ids;
    const auto isNew = [&](const std::string& device) {
        EXPECT_EQ(server.Register(device).Status, 200);
        return ids.insert(server.LogIn(device)->Id).second;
    };
    const auto deletePlayer = [&](const std::string& id) {
        for (const std::string table : {"profiles", "lists", "accounts", "sessions", "replies"})
            RunSql(server.File, ("DELETE FROM " + table + " WHERE player = '" + id + "'").c_str());
    };
    EXPECT_TRUE(isNew("first"));
    EXPECT_EQ(*ids.begin(), "1") << "the first battles are balanced for it";
    deletePlayer("1");
    EXPECT_TRUE(isNew("second"));
    RunSql(server.File, ("VACUUM INTO '" + (server.Folder.Path / "backup").string() + "'").c_str());
    EXPECT_TRUE(isNew("third"));
    server.Running.reset();
    rename(server.Folder.Path / "backup", server.File);
    EXPECT_FALSE(server.LogIn("third"));
    EXPECT_TRUE(isNew("fourth"));
    EXPECT_TRUE(server.LogIn("second")) << "nobody has replaced him";
}

TEST(LocalServer, InvalidLanguagesAndNamesAreRefused) {
    DirectClient visitor;
    const std::string language = "/api/players/setlanguage/";
    for (const char* const wrong : {"%ff", "%C3%28", "klingon", ""})
        EXPECT_EQ(visitor.Ask("PUT", language + wrong).Status, 500) << wrong;
    EXPECT_EQ(visitor.Ask("PUT", language + "de").Status, 200);
    EXPECT_EQ(visitor.Player()->Name, "Alpha");
    const auto name = [&](const std::string& armyName) {
        return visitor.ErrorCodeOf("POST", "/api/account/device/register",
                                   R"({"DeviceId":"second","ArmyName":")" + armyName + "\"}");
    };
    EXPECT_EQ(name(std::string(1'000'000, 'a')), 100);
    EXPECT_EQ(name(""), 100);
    EXPECT_EQ(name("Bravo"), 0);
}

TEST(LocalServer, RequestsFromWebPagesAndHugeBodiesAreRefused) {
    Server server({.Document = DirectClient::Document(), .AcceptsDeveloperRequests = true});
    const SocketServer sockets(server);
    httplib::Client client(sockets.Url());
    const auto ask = [&](const httplib::Headers& headers, const std::string& body) {
        const httplib::Result answer = client.Post("/local/clock", headers, body, "text/plain");
        return answer ? answer->status : 0;
    };
    const std::string change = R"({"Advance":"08:00:00"})";
    EXPECT_EQ(ask({}, change), 200);
    EXPECT_EQ(ask({{"Origin", "http://elsewhere.example"}}, change), 403);
    const std::string huge(64 << 20, ' ');
    EXPECT_EQ(ask({{"Content-Encoding", "gzip"}}, GzipCompress(change)), 200);
    EXPECT_EQ(ask({{"Content-Encoding", "gzip"}}, GzipCompress(huge + change)), 413);
}

TEST(LocalServer, StrangersCanNeitherReadNorChangeProfiles) {
    StoredServer server;
    server.Register("device");
    EXPECT_NE(server.Ask("GET", "/local/profile").Status, 200);
    EXPECT_NE(server.Ask("PUT", "/local/profile", R"({"Player":{"Id":"1"}})").Status, 200);
    EXPECT_NE(server.Ask("POST", "/local/clock", R"({"Advance":"08:00:00"})").Status, 200);
}

TEST(LocalServer, TheServersUrlKeepsTheProtocolOfTheRequest) {
    Server server({.Document = DirectClient::Document()});
    const SocketServer sockets(server);
    httplib::Client client(sockets.Url());
    for (const auto& [protocol, expected] : {std::pair("", "http://game:1"),
                                             {"http", "http://game:1"},
                                             {"https", "https://game:1"},
                                             {"https://elsewhere.example/?", "http://game:1"},
                                             {"https, http", "http://game:1"}}) {
        const httplib::Result answer =
            client.Get("/services/serverurl/1.0.0", {{"Host", "game:1"}, {"X-Forwarded-Proto", protocol}});
        ASSERT_TRUE(answer);
        EXPECT_EQ(FromJson<ServerUrlData>(answer->body).Uri, expected) << protocol;
    }
}

TEST(LocalServer, TwoServersCannotShareAPort) {
    Server server({.Document = DirectClient::Document()});
    const SocketServer first(server);
    const int port = std::stoi(first.Url().substr(first.Url().rfind(':') + 1));
    EXPECT_THROW(SocketServer(server, port), InputOutputError);
}

/// As phones do while the player uses another app. False: no socket of this process listens at that port.
bool CloseListeningSocket(int port) {
    constexpr int highest = 1'024;
    for (int socket = 0; socket < highest; ++socket) {
        int isListening = 0;
        sockaddr_in own{};
        socklen_t flagSize = sizeof isListening, size = sizeof own;
        getsockopt(socket, SOL_SOCKET, SO_ACCEPTCONN, &isListening, &flagSize);
        if (isListening && getsockname(socket, reinterpret_cast<sockaddr*>(&own), &size) == 0 &&
            ntohs(own.sin_port) == port)
            return shutdown(socket, SHUT_RDWR) == 0;
    }
    return false;
}

TEST(LocalServer, AfterItsSocketWasClosedItListensAnew) {
    Server server({.Document = DirectClient::Document()});
    const SocketServer sockets(server);
    const auto isAnswering = [&] { return bool(httplib::Client(sockets.Url()).Get("/")); };
    EXPECT_TRUE(isAnswering());
    ASSERT_TRUE(CloseListeningSocket(std::stoi(sockets.Url().substr(sockets.Url().rfind(':') + 1))));
    constexpr int mostTries = 6'000;
    bool hasAnswered = false;
    for (int i = 0; i < mostTries && !hasAnswered; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        hasAnswered = isAnswering();
    }
    EXPECT_TRUE(hasAnswered);
}

TEST(LocalServer, RequestsNeedAValidSession) {
    DirectClient visitor;
    EXPECT_EQ(visitor.Ask("POST", "/api/players/acceptgdpr").Status, 200);
    visitor.Now = visitor.Now + TimeSpan::Hours(25);
    EXPECT_EQ(visitor.Ask("POST", "/api/players/acceptgdpr").Status, 401) << "a day has passed";
    visitor.Token = "guess";
    EXPECT_EQ(visitor.Ask("POST", "/api/players/acceptgdpr").Status, 401);
}

TEST(LocalServer, ARegistrationNeedsTheGamesSignature) {
    const RSAHelper game(RSAHelper::MakeKey()), stranger(RSAHelper::MakeKey());
    Server server({.PublicKey = game.PublicPem(), .Document = DirectClient::Document()});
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

TEST(LocalServer, UnknownRequestsAndInvalidLoginsReturnErrorCodes) {
    DirectClient visitor;
    const Answer answer = visitor.Ask("GET", "/api/nonsense");
    EXPECT_EQ(answer.Status, 500);
    EXPECT_EQ(FromJson<ResponseError>(answer.Body).Code, ApiErrorCode::InternalServerError);
    EXPECT_EQ(visitor.ErrorCodeOf("POST", "/api/account/device/login", "no json"), 102);
    EXPECT_EQ(visitor.ErrorCodeOf("POST", "/api/account/device/login", R"({"DeviceId":"stranger"})"), 50);
}

int UseValue(Call&, int) { return 0; }
int UseReference(Call&, const int&) { return 0; }

TEST(LocalServer, AFunctionMustTakeTheValuesOfItsPath) {
    const auto problem = [](const Endpoint& endpoint) -> std::string {
        try {
            endpoint.Check();
            return "";
        } catch (const ArgumentError& error) { return error.what(); }
    };
    EXPECT_EQ(problem(Row("PUT", "/api/{number}", UseValue)), "");
    EXPECT_EQ(problem(Row("PUT", "/api", UseReference)), "");
    EXPECT_THAT(problem(Row("PUT", "/api/{number}", UseReference)), testing::HasSubstr("PUT /api/{number}"));
    EXPECT_THAT(problem(Row("PUT", "/api", UseValue)), testing::HasSubstr("PUT /api"));
}

TEST(LocalServer, ARefusedRequestChangesNothing) {
    DirectClient visitor;
    const std::string upgradeLivingSpace = "/api/players/improvements/6/upgrade";
    while (visitor.Ask("PUT", upgradeLivingSpace).Status == 200) {}
    const std::string before = ToJson(visitor.LogIn().Player->MilitaryBase);
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", upgradeLivingSpace), 70);
    EXPECT_EQ(visitor.ErrorCodeOf("POST", "/api/army/recruit/7"), 133);
    EXPECT_EQ(ToJson(visitor.LogIn().Player->MilitaryBase), before);
}

/// Plays the current mission to its end and checks every log. True if the player has won.
bool PlayCampaignMission(DirectClient& visitor) {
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
    DirectClient visitor;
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
    DirectClient visitor(StartPreset::Army);
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", "/api/battles/campaign/stagereward/collect"), 218);
    for (int tries = 0; !visitor.Player()->CampaignProgress->IsStageCompleted && tries < 100; ++tries) {
        visitor.Now = visitor.Now + TimeSpan::Hours(12);  // time for healing
        visitor.Token = visitor.LogIn().Player->AuthToken;
        PlayCampaignMission(visitor);
    }
    EXPECT_THAT(visitor.Get<Ref<InventoryDTO>>("PUT", "/api/battles/campaign/stagereward/collect")->SlotItems,
                SizeIs(1));
    EXPECT_EQ(visitor.Player()->CampaignProgress->CurrentStage, 2);
}

}  // namespace
}  // namespace kestrova::local_server

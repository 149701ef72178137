#include "foundation/assets.h"
#include "foundation/game/first_day.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/game/threat.h"
#include "local_server/balance.h"
#include "local_server/mission_design.h"
#include "local_server/other_players.h"
#include "local_server/soldiers.h"
#include "tests/local_server/stored_player.h"
#include "tests/local_server/direct_client.h"
#include "tests/local_server/log_check.h"

#include <gmock/gmock.h>

#include <map>
#include <set>

namespace kestrova::local_server {
namespace {

using namespace networking;
using testing::IsEmpty;
using testing::SizeIs;
using testing::UnorderedElementsAreArray;

constexpr const char* noTargets = R"({"DefaultTargets":[]})";

/// Starts a battle, fights all its waves and checks that every log is valid.
PlayerBattleDTO Fight(DirectClient& visitor, const std::string& kind, const std::string& start) {
    auto state = visitor.Get<Ref<BattlePreparingStateDTO>>("POST", "/api/battles/" + kind + start);
    PlayerBattleDTO battle;
    int wave = 0;
    while (state) {
        EXPECT_EQ(state->WaveIndex, wave++);
        battle = visitor.Get<PlayerBattleDTO>("POST", "/api/battles/" + kind + "/continue", noTargets);
        EXPECT_THAT(CheckBattleLog(*state->BattleInfo, *battle.SimulationInfo), IsEmpty());
        state = battle.Player->BattlePreparingState;
    }
    return battle;
}

bool IsWon(const PlayerBattleDTO& battle) {
    return battle.SimulationInfo->BattleInfo->GetSquad(battle.Camp)->BattleResult == BattleResult::Win;
}

struct Commander : DirectClient {
    explicit Commander(StartPreset start = StartPreset::Late) : DirectClient(start) {}
    void PayDoctors() {
        for (int id = 1; id <= 10; ++id)
            Ask("PUT", "/api/soldiers/" + std::to_string(id) + "/healing/complete");
    }
    /// Fights until the player wins, and ends all healings for gold in between.
    void Win(const std::string& kind, const std::string& start) {
        while (!IsWon(Fight(*this, kind, start))) PayDoctors();
    }
    void Change(const std::function<void(PlayerDTO&)>& change) {
        EditProfile(Host, [&](ServerProfile& profile) { change(*profile.Player); });
    }
    void BecomeInvincible() { Change(MakeInvincible); }
    /// The first opponent without a shield.
    RaidOpponentDTO NextRival() {
        const auto rivals = Get<std::vector<Ref<RaidOpponentDTO>>>("GET", "/api/players/opponents");
        return **std::ranges::find_if(rivals, [](const auto& each) { return !each->HasShield; });
    }
    /// Lets a week pass, so that all wounds have healed, and logs in again.
    void Rest() {
        Now = Now + TimeSpan::Days(7);
        Token = LogIn().Player->AuthToken;
    }
};

TEST(LocalServerMissions, MissionsAreWonAsOftenAsPlanned) {
    const GameConfigProvider rules = DirectClient::Rules();
    for (const std::string& name : DesignedMissions()) {
        std::vector<Trial> trials = TrialsOf(name, rules);
        const double planned = trials.front().Plan.Share;
        if (const double share = SimulateWinShare(trials, rules);
            std::abs(share - planned) > VictoriesTolerance) {
            ADD_FAILURE()
                << name << " is won with a chance of " << share << " instead of " << planned
                << ", the `Victories` in Missions.json. This command finds the right health for its enemies: "
                << "build/dev/career campaign";
            continue;
        }
        const MissionDesign& design = MissionDesign::Of(name);
        if (!trials.front().Plan.IsWise || (design.First.empty() && design.Rockets == 1)) continue;
        for (Trial& each : trials) each.Plan.IsWise = false;
        // A campaign mission is fought until it is won, so its orders must be worth more.
        // Odds, not shares: the orders of an easy mission are as good as those of a hard one.
        const bool isCampaign = trials.front().Mission.Type == MissionType::Campaign;
        const double odds = planned / (1 - planned) / (isCampaign ? 2.7 : 1.85);
        EXPECT_LT(SimulateWinShare(trials, rules), odds / (1 + odds))
            << name
            << ": the orders in `First` and `Rockets` are worth little. Change the mission in Missions.json.";
    }
}

/// Enemies must depend on the player's rank, not on his squad: a better squad then wins more often.
TEST(LocalServerMissions, EnemiesDependOnThePlayersRankAndNotOnHisSquad) {
    // Of the easiest and the hardest mission of each kind.
    using Levels = std::map<std::string, std::pair<int, int>>;
    const auto enemies = [](int rating, bool isStrong) {
        Commander commander;
        commander.Change([=](PlayerDTO& player) {
            player.GameRating = rating;
            // Initialized anew; unfinished missions would keep their old level.
            player.VipCampaignProgress->IsInitialized = false;
            if (isStrong) MakeInvincible(player);
        });
        commander.Rest();
        const Ref<PlayerDTO> player = commander.Player();
        const auto levels = [](const auto& missions) {
            const auto level = [](const auto& mission) { return mission->Enemies[0].Enemy->Level; };
            return std::pair(level(missions.front()), level(missions.back()));
        };
        const auto& leagues = *player->LadderProgress->Missions;
        const auto rivals = commander.Get<std::vector<Ref<RaidOpponentDTO>>>("GET", "/api/players/opponents");
        return Levels{{"supply runs", levels(*player->FarmProgress->Missions)},
                      {"leagues", {leagues.at(0)->Level, leagues.at(2)->Level}},
                      {"boss of the day", levels(*player->DailyBossProgress->Missions)},
                      {"VIP missions", levels(player->VipCampaignProgress->MissionsInfo->Missions)},
                      {"raids", {rivals.at(0)->GameRating, rivals.at(4)->GameRating}}};
    };
    const Levels low = enemies(300, false), high = enemies(1'600, false);
    for (const auto& [kind, levels] : low) {
        EXPECT_LT(levels.first, levels.second) << kind;
        EXPECT_LT(levels.first, high.at(kind).first) << kind;
        EXPECT_LT(levels.second, high.at(kind).second) << kind;
    }
    EXPECT_EQ(enemies(300, true), low);
}

const MissionSummaryDTO& NextInCampaign(const PlayerDTO& player) {
    const CampaignProgressDTO& campaign = *player.CampaignProgress;
    return **std::ranges::find(*campaign.Missions, campaign.MissionId, &MissionSummaryDTO::Id);
}

/// The difficulty that the client shows for each visible mission and opponent.
std::vector<std::pair<std::string, Threat>> ReadBriefings(Commander& commander) {
    const Ref<PlayerDTO> player = commander.Player();
    int trainings = 0;
    for (const Ref<SoldierDTO>& each : player->Army->Soldiers)
        if (each->IsFighter && each->Status == SoldierStatus::Ready) trainings += each->Training->Number;
    std::vector<std::pair<std::string, Threat>> said;
    const auto read = [&](const std::string& id, float level) {
        said.push_back({id, GetThreat(GetSquadLevel(trainings), level)});
    };
    const auto readMission = [&](const MissionSummaryDTO& mission) {
        read(mission.Id, float(mission.Level));
        if (said.back().second != Threat::None) EXPECT_GE(mission.Level, 0) << "it is shown";
    };
    readMission(NextInCampaign(*player));
    for (const auto& each : *player->FarmProgress->Missions) readMission(*each);
    for (const auto& each : *player->BossProgress->Missions) readMission(*each->Mission);
    for (const auto& each : *player->LadderProgress->Missions) readMission(*each->Mission);
    for (const auto& each : *player->DailyBossProgress->Missions) readMission(*each);
    for (const auto& each : player->VipCampaignProgress->MissionsInfo->Missions) readMission(*each);
    for (const auto& rival :
         commander.Get<std::vector<Ref<RaidOpponentDTO>>>("GET", "/api/players/opponents")) {
        int theirs = 0;
        for (const Ref<SoldierDTO>& each : rival->Soldiers) theirs += each->Training->Number;
        read(rival->Id, GetSquadLevel(theirs));
    }
    return said;
}

void MakeWeak(SoldierDTO& soldier) {
    soldier.Attack = soldier.Defense = soldier.HealthPoints = 1;
    for (SkillSlotDTO& slot : soldier.SkillSlots) slot.Entity.reset();
}
/// Removes all room improvements, and with them air strikes and aid kits.
void TakeHelp(PlayerDTO& player) {
    for (RoomDTO& room : player.MilitaryBase->Rooms)
        for (RoomImprovementDTO& each : room.Improvements) each.Level = 0;
}

TEST(LocalServerMissions, BriefingsMatchTheSquadsRealChances) {
    for (const int trainings : {0, 3, 15}) {
        Commander commander;
        commander.Change([=](PlayerDTO& player) {
            for (const Ref<SoldierDTO>& each : player.Army->Soldiers) each->Training->Number = trainings;
        });
        const auto usual = ReadBriefings(commander);
        EXPECT_THAT(usual, SizeIs(testing::Gt(20)));
        std::set<Threat> words;
        for (const auto& [id, threat] : usual) words.insert(threat);
        EXPECT_THAT(words, SizeIs(testing::Gt(1))) << "some are harder than others";
        commander.BecomeInvincible();
        for (const auto& [id, threat] : ReadBriefings(commander)) EXPECT_EQ(threat, Threat::None) << id;
        commander.Change([](PlayerDTO& player) {
            for (const Ref<SoldierDTO>& each : player.Army->Soldiers) MakeWeak(*each);
            TakeHelp(player);
        });
        for (const auto& [id, threat] : ReadBriefings(commander))
            EXPECT_EQ(threat, Threat::Overwhelming) << id;
    }
}

TEST(LocalServerMissions, TheFirstBriefingOfAStageIsRightBeforeTheStageBegins) {
    Commander commander;
    const auto levelOfNext = [&] {
        const MissionSummaries missions = *commander.Player()->CampaignProgress->Missions;
        return (*std::ranges::find(missions, "CampaignMission_Campaign2_Mission1_24",
                                   [](const auto& each) { return each->Id; }))
            ->Level;
    };
    commander.Change([](PlayerDTO& player) {
        player.CampaignProgress->MissionId = "CampaignMission_Campaign1A_Mission12_23";
        player.CampaignProgress->IsStageCompleted = true;
        MakeInvincible(player);  // but without trainings, by which the client would judge him as too weak
        for (const Ref<SoldierDTO>& each : player.Army->Soldiers) each->Training->Number = 0;
    });
    const int shown = levelOfNext();
    EXPECT_EQ(commander.Ask("PUT", "/api/battles/campaign/stagereward/collect").Status, 200);
    EXPECT_EQ(levelOfNext(), shown);
}

/// A warning of much stronger enemies would keep the player away from a mission that the right orders win.
TEST(LocalServerMissions, ABriefingCallsEnemiesAMatchIfTheRightOrdersWin) {
    Commander commander(StartPreset::Army);
    commander.Change([](PlayerDTO& player) {
        player.CampaignProgress->MissionId = "CampaignMission_Campaign1A_Mission5_9";  // the prison's doctor
        for (const Ref<SoldierDTO>& each : player.Army->Soldiers)
            for (int* const strength : {&each->Attack, &each->Defense, &each->HealthPoints}) *strength -= 7;
    });
    EXPECT_EQ(ReadBriefings(commander).front().second, Threat::Match);
}

/// The client computes the difficulty again whenever a soldier returns, without asking the server.
TEST(LocalServerMissions, AHopelessBriefingStaysHopelessWhileWoundedSoldiersReturn) {
    Commander commander;
    constexpr int trainings = 15, ready = 3;
    commander.Change([&](PlayerDTO& player) {
        MakeInvincible(player);
        int fighters = 0;
        for (const Ref<SoldierDTO>& each : player.Army->Soldiers) {
            each->Training->Number = trainings;
            if (!each->IsFighter) continue;
            MakeWeak(*each);
            each->Level = 1;  // the soldiers outside the squad are the strongest
            if (++fighters <= ready) continue;
            each->Status = SoldierStatus::Healing;
            each->Wound->Timer->Start(TimeSpan::Minutes(fighters), commander.Now);
        }
        TakeHelp(player);
    });
    const int level = NextInCampaign(*commander.Player()).Level;
    for (int back = ready; back <= MissionSquadSize; ++back)
        EXPECT_EQ(GetThreat(GetSquadLevel(back * trainings), float(level)), Threat::Overwhelming) << back;
}

/// The strong soldiers return in a minute and would win easily. They have so few trainings that the client shows the
/// same difficulty with and without them.
TEST(LocalServerMissions, ABriefingDoesNotPromiseVictoryWhileTheStrongSoldiersAreWounded) {
    Commander commander;
    constexpr int trainings = 30;
    commander.Change([&](PlayerDTO& player) {
        MakeInvincible(player);
        TakeHelp(player);
        bool isAnybodyWell = false;
        for (const Ref<SoldierDTO>& each : player.Army->Soldiers) {
            each->Training->Number = 0;
            if (!each->IsFighter) continue;
            if (std::exchange(isAnybodyWell, true)) {
                each->Status = SoldierStatus::Healing;
                each->Wound->Timer->Start(TimeSpan::Seconds(50), commander.Now);
            } else {
                MakeWeak(*each);
                each->Training->Number = trainings;
            }
        }
    });
    const int level = NextInCampaign(*commander.Player()).Level;
    EXPECT_NE(GetThreat(GetSquadLevel(trainings), float(level)), Threat::None);
}

/// The briefing may call a hopeless fight fair for a moment, but not easy.
TEST(LocalServerMissions, BriefingsStayTrueWhileTheWoundedComeBack) {
    constexpr int trainings = 4, tries = 10;
    const GameConfigProvider rules = DirectClient::Rules();
    using Group = std::vector<Ref<SoldierDTO>>;
    const auto rehearse = [&](const MissionSummaryDTO& mission, const Group& squad) {
        const Waves waves = MakeWaves(PlanMission(mission.Id, rules), rules);
        int won = 0;
        for (std::uint32_t seed = 100; seed < 100 + tries; ++seed) {
            const Ref<SquadInfo> fighters = SquadInfo::Make("", Camp::Attacker, 0, 0);
            for (const auto& each : squad) fighters->AddSoldier(ToSoldierInfo(*each, Camp::Attacker, rules));
            won += WinsAllWaves(fighters, waves, seed, rules);
        }
        return won;
    };
    const auto read = [&](int strength, int wounded) {
        Commander commander;
        Group squad;
        commander.Change([&](PlayerDTO& player) {
            TakeHelp(player);
            squad = player.Army->Soldiers;
            squad.resize(MissionSquadSize);
            for (const Ref<SoldierDTO>& each : squad) {
                each->Attack = each->Defense = each->HealthPoints = strength;
                each->Training->Number = trainings;
                if (wounded == 0) continue;
                each->Status = SoldierStatus::Healing;
                each->Wound->Timer->Start(TimeSpan::Seconds(40 * wounded--), commander.Now);
            }
        });
        const Ref<PlayerDTO> player = commander.Player();
        MissionSummaries missions = player->VipCampaignProgress->MissionsInfo->Missions;
        for (const auto& each : *player->LadderProgress->Missions) missions.push_back(each->Mission);
        for (const int minutes : {1, 3, 8}) {
            Group ready = squad;
            std::erase_if(ready, [&](const Ref<SoldierDTO>& each) {
                return each->Wound->Timer->RemainingTime(commander.Now) > TimeSpan::Minutes(minutes);
            });
            const float level = GetSquadLevel(trainings * int(ready.size()));
            for (const Ref<MissionSummaryDTO>& each : missions) {
                const bool isCalm = GetThreat(level, float(each->Level)) == Threat::None;
                const int won = rehearse(*each, ready);
                if (won == 0 || won == tries)  // all other fights can end either way
                    EXPECT_EQ(isCalm, won > 0) << each->Id << " after " << minutes << " min, " << strength;
            }
        }
    };
    for (const int strength : {20, 40, 60, 80, 100})
        for (const int wounded : {3, MissionSquadSize}) read(strength, wounded);
}

/// For the squad as it is, and after the barred soldier has left it.
TEST(LocalServerMissions, AMissionThatBarsAClassIsRatedForTheSoldiersWhoMayGo) {
    const auto isSniper = [](const SoldierDTO& each) { return each.Class == SoldierClass::Sniper; };
    const auto isReserve = [](const SoldierDTO& each) { return !each.IsFighter; };
    constexpr int trainings = 15;
    const auto words = [](const auto& isStrong) {
        Commander commander;
        commander.Change([&](PlayerDTO& player) {
            for (const Ref<SoldierDTO>& each : player.Army->Soldiers) {
                each->Training->Number = each->IsFighter ? trainings : 0;
                each->Attack = each->Defense = each->HealthPoints = 255;
                if (!isStrong(*each)) MakeWeak(*each);
            }
            TakeHelp(player);
        });
        const Ref<PlayerDTO> player = commander.Player();
        const auto barring = std::ranges::find_if(*player->FarmProgress->Missions, [](const auto& each) {
            return !each->InitCondition->ForbiddenClasses.empty();
        });
        const auto word = [&](int fighters) {
            return GetThreat(GetSquadLevel(fighters * trainings), float((*barring)->Level));
        };
        return std::pair(word(MissionSquadSize), word(MissionSquadSize - 1));
    };
    EXPECT_EQ(words(isSniper), std::pair(Threat::Overwhelming, Threat::Overwhelming))
        << "the mission bars the sniper, the only strong soldier";
    EXPECT_EQ(words(isReserve), std::pair(Threat::None, Threat::None))
        << "a strong soldier of the reserve replaces the sniper";
}

/// The client does not ask for a new rating when a soldier joins.
TEST(LocalServerMissions, TheSecondMissionIsRatedWithTheSoldierWhomTheTutorialAdds) {
    DirectClient visitor;
    const auto word = [&] {
        constexpr float untrained = 0;
        return GetThreat(untrained, float(NextInCampaign(*visitor.Player()).Level));
    };
    visitor.Ask("POST", "/api/army/recruit/0");
    ASSERT_TRUE(IsWon(Fight(visitor, "campaign", "/initiate")));
    EXPECT_EQ(word(), Threat::None) << "the threat shown after the first victory";
    visitor.Token = visitor.LogIn().Player->AuthToken;
    visitor.Get<SoldierOperationDTO>("POST", "/api/army/recruit/1");
    EXPECT_EQ(word(), Threat::None) << "as it is";
}

/// The tutorial says that one of them carries gas, and its hand points at the second enemy.
TEST(LocalServerMissions, RocketsOnTheManWithTheGasTankKillBothEnemiesOfTheFirstMission) {
    for (const int target : {1, 2}) {
        DirectClient visitor;
        visitor.Ask("POST", "/api/army/recruit/0");
        visitor.Ask("POST", "/api/battles/campaign/initiate");
        const auto continues = [&] {
            return visitor.Get<PlayerBattleDTO>("POST", "/api/battles/campaign/continue", noTargets);
        };
        const auto enemies =
            continues().Player->BattlePreparingState->BattleInfo->DefenderSquad().AllSoldiers;
        ASSERT_THAT(enemies, SizeIs(2));
        EXPECT_EQ(enemies[1]->Class, SoldierClass::EnemyFlameman);
        visitor.Ask("PUT", Format("/api/battles/target/{0}/airstrike", target));
        const std::vector<ActionLog> log = continues().SimulationInfo->ActionLogs;
        const auto strike = std::ranges::find(log, ActionName::AirStrike, &ActionLog::ActionName);
        ASSERT_NE(strike, log.end());
        const auto hits = strike->Parameters.GetParameter<Ref<DamageLog>>(LogKey::Damage)->Items;
        EXPECT_EQ(std::ranges::count(hits, true, &DamageLogItem::IsMortal), target) << "enemy " << target;
    }
}

/// The lesson on aid kits comes before the second wave of the second mission.
TEST(LocalServerMissions, ASoldierIsWoundedBeforeTheLessonOnAidKitsWhateverThePlayerDoes) {
    for (int luck = 0; luck < 20; ++luck) {
        DirectClient visitor;
        for (const char* recruit : {"0", "1"}) visitor.Ask("POST", Format("/api/army/recruit/{0}", recruit));
        EditProfile(visitor.Host, [luck](ServerProfile& profile) {
            profile.Draws = 1'000 * luck;
            profile.Player->CampaignProgress->MissionId = CampaignMissionIds(DirectClient::Rules()).at(1);
        });
        const auto start =
            visitor.Get<Ref<BattlePreparingStateDTO>>("POST", "/api/battles/campaign/initiate");
        ContinueBattleRequestDTO orders;
        if (luck % 2 == 0)
            for (const auto& each : start->BattleInfo->AttackerSquad().AllSoldiers)
                orders.DefaultTargets.emplace_back(each->Identity.Id, 1 + orders.DefaultTargets.size());
        const auto wave =
            visitor.Get<PlayerBattleDTO>("POST", "/api/battles/campaign/continue", ToJson(orders));
        const Ref<BattlePreparingStateDTO> next = wave.Player->BattlePreparingState;
        ASSERT_TRUE(next) << "the first wave is lost";
        const auto squad = next->BattleInfo->AttackerSquad().GetAliveSoldiers();
        const auto isWounded = [](const auto& each) { return each->Health < 0.9 * each->MaxHealth; };
        EXPECT_TRUE(std::ranges::any_of(squad, isWounded)) << luck;
    }
}

/// Health of the next campaign mission's first enemy, in the briefing and in battle.
std::pair<int, int> HealthOfNextEnemy(Commander& commander) {
    const int shown = NextInCampaign(*commander.Player()).Enemies.front().Enemy->HealthPoints;
    const auto battle = commander.Get<Ref<BattlePreparingStateDTO>>("POST", "/api/battles/campaign/initiate");
    commander.Ask("POST", "/api/battles/leave");
    return {shown, battle->BattleInfo->DefenderSquad().AllSoldiers.front()->MaxHealth};
}

/// Lets the player log in some hours later, and returns the health of the next campaign mission's first enemy.
std::pair<int, int> HealthAfter(Commander& commander, int hours) {
    commander.Now = commander.Now + TimeSpan::Hours(hours);
    commander.Token = commander.LogIn().Player->AuthToken;
    return HealthOfNextEnemy(commander);
}

TEST(LocalServerMissions, EnemiesOfTheCampaignGetWeakerWithTimeFoughtOrNot) {
    Commander commander;
    const auto lose = [&] {
        EXPECT_FALSE(IsWon(Fight(commander, "campaign", "/initiate")));
        commander.PayDoctors();
        return HealthOfNextEnemy(commander);
    };
    const auto whole = HealthOfNextEnemy(commander);
    const auto untried = HealthAfter(commander, 12);
    EXPECT_LT(untried, whole);
    commander.Change([](PlayerDTO& player) {
        player.Army->Soldiers.resize(1);
        MakeWeak(*player.Army->Soldiers.front());
    });
    for (int defeat = 1; defeat <= 3; ++defeat) EXPECT_EQ(lose(), untried) << defeat;
    const auto nextDay = HealthAfter(commander, 12);
    EXPECT_LT(nextDay, untried);
    for (int day = 0; day < 60; ++day) HealthAfter(commander, 24);
    EXPECT_LT(HealthOfNextEnemy(commander), nextDay);
    EXPECT_GT(HealthOfNextEnemy(commander).second, 0) << "after two months the enemies are still alive";

    commander.BecomeInvincible();
    commander.Win("campaign", "/initiate");
    const auto next = HealthOfNextEnemy(commander);
    const std::string nextId = commander.Player()->CampaignProgress->MissionId;
    const auto plan = Summarize(PlanMission(nextId, DirectClient::Rules()), DirectClient::Rules());
    EXPECT_EQ(next.first, plan->Enemies.front().Enemy->HealthPoints) << "the next ones are whole";
}

TEST(LocalServerMissions, OnTheFirstDayADefeatWeakensTheEnemiesAtOnceButLeavingDoesNot) {
    Commander commander;
    commander.Change([](PlayerDTO& player) {
        player.CampaignProgress->MissionId =
            CampaignMissionIds(DirectClient::Rules()).at(FirstDayMissions - 1);
        player.Army->Soldiers.resize(1);
        MakeWeak(*player.Army->Soldiers.front());
    });
    const auto whole = HealthOfNextEnemy(commander);
    EXPECT_EQ(HealthOfNextEnemy(commander), whole) << "it has left a battle";
    EXPECT_FALSE(IsWon(Fight(commander, "campaign", "/initiate")));
    commander.PayDoctors();
    EXPECT_LT(2 * HealthOfNextEnemy(commander).second, whole.second);
}

TEST(LocalServerMissions, AfterManyDefeatsOnTheFirstDayTheEnemiesAreStillAlive) {
    Commander commander;
    commander.Change([](PlayerDTO& player) {
        player.CampaignProgress->MissionId = CampaignMissionIds(DirectClient::Rules()).at(1);
        player.Army->Soldiers.resize(1);
        MakeWeak(*player.Army->Soldiers.front());
    });
    for (int defeat = 1; defeat <= 3; ++defeat) {
        EXPECT_FALSE(IsWon(Fight(commander, "campaign", "/initiate")));
        commander.PayDoctors();
        EXPECT_GT(HealthOfNextEnemy(commander).second, 0) << defeat;
    }
}

TEST(LocalServerMissions, EnemiesOfTheCampaignWeakenForTwoDaysOfAnAbsence) {
    const auto healthAfter = [](int days) {
        Commander commander;
        return HealthAfter(commander, 24 * days);
    };
    const auto twoDays = healthAfter(2);
    EXPECT_LT(twoDays, healthAfter(1));
    EXPECT_EQ(twoDays, healthAfter(21));
}

/// Earlier versions stored only when the player first lost his current mission.
TEST(LocalServerMissions, EnemiesGoOnWeakeningForPlayersOfEarlierVersions) {
    const auto healthAfterUpdate = [](double damage) {
        Commander commander;
        EditProfile(commander.Host, [&](ServerProfile& profile) {
            profile.MissionOpenedAt = {};
            profile.MissionDamage = damage;
            profile.MissionLostAt = commander.Now - TimeSpan::Days(2);
        });
        return HealthAfter(commander, 0);
    };
    Commander commander;
    EXPECT_EQ(healthAfterUpdate(0), HealthOfNextEnemy(commander)) << "the time is that of another mission";
    EXPECT_EQ(healthAfterUpdate(0.3), HealthAfter(commander, 48));
}

std::vector<std::string> DailyBossMissionIds(const GameConfigProvider& rules) {
    std::vector<std::string> ids;
    for (const auto& boss : DirectClient::Document()->DailyBossMissionsConfig->OpponentsConfig)
        for (const std::string& id : rules.GetDailyBossMissionIds(boss.BossId)) ids.push_back(id);
    return ids;
}

TEST(LocalServerMissions, EveryMissionHasAName) {
    const auto texts =
        FromJson<Dictionary<std::string, std::string>>(Assets::Read("texts/en/OpponentSelectionScreen.json"));
    const GameConfigProvider rules = DirectClient::Rules();
    for (const std::string& name : DesignedMissions())
        EXPECT_TRUE(texts.Contains(TrialsOf(name, rules).front().Mission.NameKey))
            << "OpponentSelectionScreen.json has no name for " << name;
    for (const std::string& id : DailyBossMissionIds(rules))
        EXPECT_TRUE(std::ranges::count(DesignedMissions(), id)) << "Missions.json has no mission " << id;
}

/// The player fights some of the supply runs, any VIP mission of the day and any league.
TEST(LocalServerMissions, NoGangComesTwiceInARow) {
    Commander commander;
    commander.BecomeInvincible();
    std::set<std::string> before, runs, vips, bosses;
    for (int day = 0; day < 40; ++day) {
        const Ref<PlayerDTO> player = commander.Player();
        std::set<std::string> today;
        const auto add = [&](std::set<std::string>& seen, const MissionSummaryDTO& mission) {
            seen.insert(mission.Name);
            EXPECT_TRUE(today.insert(mission.Name).second) << mission.Name;
            EXPECT_FALSE(before.contains(mission.Name)) << mission.Name << " on day " << day;
        };
        for (const auto& each : *player->FarmProgress->Missions) add(runs, *each);
        const auto& vip = player->VipCampaignProgress->MissionsInfo->Missions;
        for (const auto& each : vip) add(vips, *each);
        for (const auto& each : *player->BossProgress->Missions) {
            add(bosses, *each->Mission);
            for (const auto& enemy : each->Mission->Enemies)
                EXPECT_NE(enemy.Enemy->Class, SoldierClass::BossMain) << "before the campaign is won";
        }
        before = today;
        commander.Win("vipcampaign", "/initiate/" + vip.front()->Id);
        for (const auto& each : *player->BossProgress->Missions)
            commander.Win("boss", "/initiate/" + each->Mission->Id);
        commander.Change([](PlayerDTO& changed) { changed.BossProgress->AttacksWonCounter = 99; });
        commander.Now = commander.Now + TimeSpan::Days(1);
        commander.Token = commander.LogIn().Player->AuthToken;
    }
    const auto count = [](const char* kind) {
        return std::size_t(std::ranges::count_if(DesignedMissions(), [&](const std::string& name) {
            return name.starts_with(Format("{0}Mission", kind));
        }));
    };
    EXPECT_THAT(runs, SizeIs(count("Farm")));
    EXPECT_THAT(vips, SizeIs(count("VipCampaign")));
    EXPECT_THAT(bosses, SizeIs(count("Boss") - 1)) << "all but Drovask";
}

/// The client disables missions whose required class is missing. Soldiers who leave the hospital meanwhile may still
/// go.
TEST(LocalServerMissions, AMissionAdmitsOnlyTheClassesThatItNames) {
    Commander commander;  // has a sniper in the squad
    const MissionSummaries batch = *commander.Player()->FarmProgress->Missions;
    const auto snipers = [&](const Ref<MissionSummaryDTO>& mission) {
        const auto battle =
            commander.Get<Ref<BattlePreparingStateDTO>>("POST", "/api/battles/farm/initiate/" + mission->Id);
        commander.Ask("POST", "/api/battles/leave");
        return std::ranges::count(battle->BattleInfo->AttackerSquad().AllSoldiers, SoldierClass::Sniper,
                                  &SoldierInfo::Class);
    };
    for (const Ref<MissionSummaryDTO>& each : batch)
        EXPECT_EQ(snipers(each) == 0, !each->InitCondition->ForbiddenClasses.empty()) << each->Id;
    commander.Change([](PlayerDTO& player) {
        for (const Ref<SoldierDTO>& each : player.Army->Soldiers)
            each->IsFighter &= each->Class != SoldierClass::Sniper;
    });
    int refused = 0;
    for (const Ref<MissionSummaryDTO>& each : batch) {
        refused += commander.ErrorCodeOf("POST", "/api/battles/farm/initiate/" + each->Id) != 0;
        commander.Ask("POST", "/api/battles/leave");
    }
    EXPECT_EQ(refused, 1) << "only the mission that requires a sniper refuses the squad";
}

/// Other answers must not mark the new missions as sent.
TEST(LocalServerMissions, NewLeaguesAreSentWithTheNextProfileWhateverWasRequestedBefore) {
    Commander commander;
    const auto report = [&] {
        return commander.Get<std::vector<BattleReport>>("GET", "/api/notifications/battleReports")[0]
            .BattleId;
    };
    commander.BecomeInvincible();
    Fight(commander, "battle", "/initiate/" + commander.NextRival().Id + "/1");
    for (const std::string& question :
         {std::string("PUT /api/players/farm/synchronize/0"),
          std::string("PUT /api/players/dailyBoss/synchronize/0"), "GET /api/battles/replay/" + report()}) {
        commander.Change([&](PlayerDTO& player) {
            player.LadderProgress->Missions->front()->Timer =
                StartedTimer(TimeSpan::Hours(1), commander.Now - TimeSpan::Hours(2));
        });
        const std::size_t path = question.find(' ') + 1;
        ASSERT_EQ(commander.Ask(question.substr(0, path - 1), question.substr(path)).Status, 200) << question;
        commander.Ask("POST", "/api/battles/campaign/initiate");
        const auto player = commander.Get<Ref<PlayerDTO>>("POST", "/api/battles/leave");
        EXPECT_TRUE(player->LadderProgress->Missions) << question;
    }
}

TEST(LocalServerMissions, AWonFarmMissionIsGoneUntilTheNextBatch) {
    Commander commander;
    const auto batch = *commander.Player()->FarmProgress->Missions;
    ASSERT_THAT(batch, SizeIs(5));
    std::set<std::string> names;
    for (const auto& mission : batch) names.insert(mission->Name);
    EXPECT_THAT(names, SizeIs(5)) << "they lie side by side";
    const std::string id = batch[0]->Id;
    commander.Win("farm", "/initiate/" + id);
    const auto left = commander.Player()->FarmProgress;
    EXPECT_THAT(*left->Missions, SizeIs(4));
    EXPECT_EQ(commander.ErrorCodeOf("POST", "/api/battles/farm/initiate/" + id), 148);
    LoginRequestDTO held;
    held.FarmMissionsVersion = left->MissionsVersion;
    EXPECT_TRUE(commander.LogIn(held).Player->FarmProgress->Missions)
        << "the client may have quit before the answer about its victory";
    commander.Now = commander.Now + TimeSpan::Hours(4);
    const std::string path = "/api/players/farm/synchronize/" + std::to_string(left->MissionsVersion);
    const auto next = commander.Get<Ref<FarmProgressDTO>>("PUT", path);
    EXPECT_THAT(next->Missions.value(), SizeIs(5));
    EXPECT_FALSE(next->Timer->IsCompleted(commander.Now));
}

TEST(LocalServerMissions, ABossAppearsAfterEnoughVictoriesAndLeavesAfterHisTime) {
    Commander commander;
    const auto bosses = *commander.Player()->BossProgress->Missions;
    ASSERT_THAT(bosses, SizeIs(1));
    Fight(commander, "boss", "/initiate/" + bosses[0]->Mission->Id);
    EXPECT_EQ(commander.ErrorCodeOf("POST", "/api/battles/boss/initiate/BossMission_99_1"), 149);
    commander.Rest();
    EXPECT_THAT(*commander.Player()->BossProgress->Missions, IsEmpty()) << "the boss's time has run out";
}

/// Even for a player who only fights in the campaign.
TEST(LocalServerMissions, MissionTypesUnlockedByAVictoryAreAvailableAtOnce) {
    using enum MissionType;
    const GameConfigProvider rules = DirectClient::Rules();
    std::set<MissionType> promised;
    for (const StartPreset start : {StartPreset::Fresh, StartPreset::Army}) {
        Commander commander(start);
        commander.Ask("POST", "/api/army/recruit/0");
        commander.BecomeInvincible();
        for (int victories = 0; victories < 5; ++victories) {
            const std::string mission = commander.Player()->CampaignProgress->MissionId;
            const PlayerBattleDTO battle = Fight(commander, "campaign", "/initiate");
            ASSERT_TRUE(IsWon(battle)) << mission;
            const PlayerDTO& player = *battle.Player;
            const auto hasAny = [](const auto& missions) { return missions && !missions->empty(); };
            const std::map<MissionType, bool> open{{Farm, hasAny(player.FarmProgress->Missions)},
                                                   {Boss, hasAny(player.BossProgress->Missions)},
                                                   {Ladder, hasAny(player.LadderProgress->Missions)},
                                                   {DailyBoss, hasAny(player.DailyBossProgress->Missions)},
                                                   {VipCampaign, player.VipCampaignProgress->IsInitialized},
                                                   {Pvp, !player.RaidProgress->Opponents.empty()}};
            for (const MissionType type : rules.GetNewAvailableMissionTypes(mission)) {
                EXPECT_TRUE(open.at(type)) << EnumName(type) << " after " << mission;
                promised.insert(type);
            }
        }
    }
    EXPECT_THAT(promised, SizeIs(6));
}

/// The boss's health bar compares both values.
TEST(LocalServerMissions, ADailyBossHasTheHealthThatHisBriefingShows) {
    const GameConfigProvider rules = DirectClient::Rules();
    for (const std::string& id : DailyBossMissionIds(rules))
        for (const int level : {3, 11, 23, 40, 60}) {
            const Mission mission = PlanDailyBoss(id, level, rules);
            const Ref<MissionSummaryDTO> briefing = Summarize(mission, rules);
            SoldierDTO shown;
            for (const auto& each : briefing->Enemies)
                if (IsEnemyBossSoldier(each.Enemy->Class))
                    static_cast<AbstractSoldierDTO&>(shown) = *each.Enemy;
            EXPECT_EQ(ToSoldierInfo(shown, Camp::Defender, rules)->MaxHealth,
                      MakeWaveEnemies(mission, mission.WavesCount - 1, rules).back()->MaxHealth)
                << id << " at level " << level;
        }
}

/// Ids of the bosses scheduled for a day. Day 0 is a Monday.
std::vector<std::string> DailyBossesOf(int day) {
    std::vector<std::string> ids;
    for (const auto& boss : DirectClient::Document()->DailyBossMissionsConfig->OpponentsConfig)
        if (std::ranges::count(boss.Schedule.DaysOfWeek, DayOfWeek((day + 1) % 7)) > 0)
            ids.push_back(boss.BossId);
    return ids;
}
std::vector<std::string> IdsOf(const std::vector<Ref<DailyBossOpponentDTO>>& bosses) {
    std::vector<std::string> ids;
    for (const auto& each : bosses) ids.push_back(each->Id);
    return ids;
}

/// The map names the next boss as soon as today's boss is beaten.
TEST(LocalServerMissions, TheBossOfTheNextDayIsAnnounced) {
    Commander commander;
    const DateTime monday = commander.Now.Date() + TimeSpan::Days(7);
    for (int day = 0; day < 7; ++day)
        for (const TimeSpan time : {TimeSpan::Seconds(1), TimeSpan::Hours(12), TimeSpan::Seconds(86'399)}) {
            commander.Now = monday + TimeSpan::Days(day) + time;
            const auto bosses = commander.Player()->DailyBossProgress;
            EXPECT_THAT(IdsOf(bosses->ScheduledBosses), UnorderedElementsAreArray(DailyBossesOf(day)));
            std::vector<std::string> next;
            for (const auto& [id, wait] : bosses->NextBosses) {
                next.push_back(id);
                EXPECT_EQ(wait, TimeSpan::Days(1) - time) << ToText(commander.Now);
            }
            EXPECT_THAT(next, UnorderedElementsAreArray(DailyBossesOf(day + 1)));
        }
}

TEST(LocalServerMissions, TwoBossesOfOneDayAreBothAnnounced) {
    const Ref<ClientConfig> document = New(*DirectClient::Document());
    document->DailyBossMissionsConfig = New(*document->DailyBossMissionsConfig);
    auto& bosses = document->DailyBossMissionsConfig->OpponentsConfig;
    bosses.resize(2);
    for (auto& boss : bosses) boss.Schedule.DaysOfWeek = {DayOfWeek::Tuesday};
    DirectClient visitor(StartPreset::Late, document);  // the visitor's clock starts on a Monday
    EXPECT_THAT(visitor.Player()->DailyBossProgress->NextBosses, SizeIs(2));
}

TEST(LocalServerMissions, ADailyBossKeepsHisWoundsForTheNextAttempt) {
    for (int day = 0; day < 7; ++day) {
        Commander commander;  // the commander's clock starts on a Monday
        commander.Now = commander.Now + TimeSpan::Days(day);
        commander.Token = commander.LogIn().Player->AuthToken;
        const auto bosses = commander.Player()->DailyBossProgress;
        const std::string id = bosses->ScheduledBosses.at(0)->Id, start = Format("/{0}/stage/0/initiate", id);
        SCOPED_TRACE(id);
        EXPECT_THAT(*bosses->Missions, SizeIs(5 * bosses->ScheduledBosses.size()));
        EXPECT_EQ(commander.ErrorCodeOf("POST", Format("/api/battles/dailyBoss/{0}/stage/3/initiate", id)),
                  150);
        const auto leaveBeforeTheFight = [&] {
            commander.Get<Ref<BattlePreparingStateDTO>>("POST", "/api/battles/dailyBoss" + start);
            commander.Token = commander.LogIn().Player->AuthToken;  // the game was restarted
            return commander.Get<Ref<PlayerDTO>>("POST", "/api/battles/leave")
                ->DailyBossProgress->ScheduledBosses[0]
                ->StageStates[0];
        };
        EXPECT_EQ(leaveBeforeTheFight().AttemptsCount, 0);
        // A single soldier will hardly win, but wound the boss.
        for (const int other : {2, 3, 4, 5, 6})
            commander.Ask("PUT", Format("/api/soldiers/{0}/fighterstatus/False", other));
        const PlayerBattleDTO lost = Fight(commander, "dailyBoss", start);
        ASSERT_FALSE(IsWon(lost));
        const auto stage = lost.Player->DailyBossProgress->ScheduledBosses[0]->StageStates[0];
        EXPECT_EQ(stage.AttemptsCount, 1);
        EXPECT_GT(stage.Health, 0);
        commander.PayDoctors();
        EXPECT_EQ(leaveBeforeTheFight().Health, stage.Health);
        commander.BecomeInvincible();
        const auto again =
            commander.Get<Ref<BattlePreparingStateDTO>>("POST", "/api/battles/dailyBoss" + start);
        EXPECT_EQ(again->BattleInfo->DefenderSquad().AllSoldiers.back()->Health, stage.Health);
        const auto won = commander.Get<PlayerBattleDTO>("POST", "/api/battles/dailyBoss/continue", noTargets);
        ASSERT_TRUE(IsWon(won));
        EXPECT_EQ(won.Player->DailyBossProgress->BossStageResults[0]->Rating, 2) << "at the second attempt";
    }
}

TEST(LocalServerMissions, AnyVictoryOverADailyBossLeadsToTheNextStage) {
    Commander commander;
    commander.BecomeInvincible();
    for (int stage = 0; stage < 5; ++stage) {
        commander.Change([&](PlayerDTO& player) {
            player.DailyBossProgress->ScheduledBosses[0]->StageStates[std::size_t(stage)].AttemptsCount = 9;
        });
        const auto boss = commander.Player()->DailyBossProgress->ScheduledBosses[0];
        EXPECT_FALSE(boss->IsCompleted);
        EXPECT_EQ(boss->ActiveStageIndex, stage);
        Fight(commander, "dailyBoss", Format("/{0}/stage/{1}/initiate", boss->Id, stage));
        EXPECT_EQ(commander.Player()->DailyBossProgress->BossStageResults.back()->Rating, 1);
    }
    EXPECT_TRUE(commander.Player()->DailyBossProgress->ScheduledBosses[0]->IsCompleted);
}

TEST(LocalServerMissions, ADailyBossStageThatWasWonBeforePaysAFifth) {
    Commander commander;  // with a hero who brings gold
    commander.BecomeInvincible();
    const Ref<DailyBossProgressDTO> progress = commander.Player()->DailyBossProgress;
    const std::string id = progress->ScheduledBosses.at(0)->Id;
    const auto win = [&] { return Fight(commander, "dailyBoss", Format("/{0}/stage/0/initiate", id)); };
    const auto promised = [&](const PlayerDTO& player) {
        return player.DailyBossProgress->Missions->at(0)->Reward;
    };
    const PlayerReward whole = progress->Missions->at(0)->Reward;
    const PlayerBattleDTO first = win();
    const PlayerReward rest = promised(*first.Player);
    EXPECT_GT(first.TotalReward.Money.Real, 0);
    EXPECT_EQ(rest.Money, (Money{0, whole.Money.Virtual / 5}));
    EXPECT_NEAR(rest.SkillPoints, whole.SkillPoints / 5, 1);
    EXPECT_THAT(rest.Skills, IsEmpty());
    for (int number = 0; number < 2; ++number) {
        const PlayerReward again = win().TotalReward;
        EXPECT_EQ(again.Money.Real, 0);
        EXPECT_LT(again.Money.Virtual, first.TotalReward.Money.Virtual / 4);
        EXPECT_THAT(again.Skills, IsEmpty());
    }
    commander.Rest();
    EXPECT_EQ(promised(*commander.Player()).Money.Real, whole.Money.Real) << "when the boss comes again";
}

TEST(LocalServerMissions, ABossThatIsLeftAfterItsFirstWavePaysLittleCashAndNoGold) {
    Commander commander;
    commander.BecomeInvincible();
    const Ref<PlayerDTO> before = commander.Player();
    const std::string boss = before->BossProgress->Missions->front()->Mission->Id;
    const std::string vip = before->VipCampaignProgress->MissionsInfo->Missions.front()->Id;
    for (const auto& [kind, mission] : {std::pair("boss", boss), {"vipcampaign", vip}}) {
        SCOPED_TRACE(kind);
        const std::string path = Format("/api/battles/{0}/", kind);
        commander.Get<Ref<BattlePreparingStateDTO>>("POST", path + "initiate/" + mission);
        const auto wave = commander.Get<PlayerBattleDTO>("POST", path + "continue", noTargets);
        ASSERT_TRUE(wave.Player->BattlePreparingState) << "there is another wave";
        EXPECT_GT(wave.Reward.Money.Virtual, 0);
        commander.Ask("POST", "/api/battles/leave");
        EXPECT_EQ(commander.Player()->Money->Real, before->Money->Real);
        const Money whole = Fight(commander, kind, "/initiate/" + mission).TotalReward.Money;
        EXPECT_GT(whole.Real, 0);
        EXPECT_LE(wave.Reward.Money.Virtual, whole.Virtual / 8);
        before->Money->Real = commander.Player()->Money->Real;
    }
}

TEST(LocalServerMissions, ALostSupplyRunOrBossCanBeFoughtAgain) {
    Commander commander;
    const Ref<PlayerDTO> before = commander.Player();
    for (const auto& [kind, mission] : {std::pair("farm", before->FarmProgress->Missions->front()->Id),
                                        {"boss", before->BossProgress->Missions->front()->Mission->Id}}) {
        commander.PayDoctors();
        commander.Change([](PlayerDTO& player) {
            auto& soldiers = player.Army->Soldiers;
            soldiers = {soldiers.back()};
            soldiers[0]->IsFighter = true;
            soldiers[0]->Attack = soldiers[0]->Defense = soldiers[0]->HealthPoints = 0;
        });
        ASSERT_FALSE(IsWon(Fight(commander, kind, "/initiate/" + mission)));
        commander.PayDoctors();
        EXPECT_EQ(commander.Ask("POST", Format("/api/battles/{0}/initiate/{1}", kind, mission)).Status, 200);
        commander.Ask("POST", "/api/battles/leave");
    }
}

TEST(LocalServerMissions, ADailyBossWhoFellInALostBattleReturnsWithOneHealthPoint) {
    Commander commander;
    const std::string start = Format("/api/battles/dailyBoss/{0}/stage/0/initiate",
                                     commander.Player()->DailyBossProgress->ScheduledBosses.at(0)->Id);
    commander.Get<Ref<BattlePreparingStateDTO>>("POST", start);
    commander.Change([](PlayerDTO& player) {
        SoldierInfo& boss =
            *player.BattlePreparingState->BattleInfo->GetSquad(Camp::Defender)->AllSoldiers.back();
        boss.Health = 0;
        boss.IsDead = true;
        player.BattlePreparingState->BattleInfo->AttackerSquad().BattleResult = BattleResult::Lost;
    });
    commander.Get<Ref<PlayerDTO>>("POST", "/api/battles/leave");
    const auto again = commander.Get<Ref<BattlePreparingStateDTO>>("POST", start);
    EXPECT_EQ(again->BattleInfo->GetSquad(Camp::Defender)->AllSoldiers.back()->Health, 1);
}

TEST(LocalServerMissions, ABattleCanBeLeftEvenIfOneOfItsSoldiersIsGone) {
    for (const char* const end : {"/api/battles/leave", "/api/battles/campaign/continue"}) {
        Commander commander;
        const auto battle =
            commander.Get<Ref<BattlePreparingStateDTO>>("POST", "/api/battles/campaign/initiate");
        const int fighter = battle->BattleInfo->GetSquad(Camp::Attacker)->AllSoldiers[0]->Identity.Id;
        EXPECT_EQ(commander.ErrorCodeOf("POST", Format("/api/army/soldiers/{0}/sell", fighter)), 120);
        commander.Change([=](PlayerDTO& player) {
            std::erase_if(player.Army->Soldiers, [=](const auto& each) { return each->Id == fighter; });
            player.BattlePreparingState->WavesCount = 1;
        });
        EXPECT_EQ(commander.Ask("POST", end, noTargets).Status, 200) << end;
        EXPECT_FALSE(commander.Player()->BattlePreparingState);
    }
}

TEST(LocalServerMissions, ABattleCanBeWonEvenIfItsMissionHasFewerWavesSinceAnUpdate) {
    for (const int wave : {0, 8}) {
        Commander commander;
        commander.BecomeInvincible();
        commander.Ask("POST", "/api/battles/campaign/initiate");
        EditProfile(commander.Host, [=](ServerProfile& profile) {
            profile.CampaignVersion = 0;
            profile.Player->BattlePreparingState->WaveIndex = wave;
            profile.Player->BattlePreparingState->WavesCount = 9;
        });
        commander.LogIn();
        auto state = commander.Player()->BattlePreparingState;
        while (state) {
            EXPECT_LT(state->WaveIndex, state->WavesCount) << "the screen shows both";
            const auto battle =
                commander.Get<PlayerBattleDTO>("POST", "/api/battles/campaign/continue", noTargets);
            ASSERT_TRUE(IsWon(battle));
            state = battle.Player->BattlePreparingState;
        }
    }
}

/// The ids of bosses had no turn, and their enemies were drawn by lot.
TEST(LocalServerMissions, ABossBattleOfAnOlderVersionCanBeFoughtToItsEnd) {
    Commander commander;
    commander.BecomeInvincible();
    const std::string boss = commander.Player()->BossProgress->Missions->front()->Mission->Id;
    commander.Ask("POST", "/api/battles/boss/initiate/" + boss);
    commander.Change([](PlayerDTO& player) {
        player.BossProgress->Missions->front()->Mission->Id = player.BattlePreparingState->MissionId =
            "BossMission_5_12";
    });
    for (const bool isOver : {false, true}) {
        const auto wave = commander.Get<PlayerBattleDTO>("POST", "/api/battles/boss/continue", noTargets);
        ASSERT_TRUE(IsWon(wave));
        EXPECT_EQ(!wave.Player->BattlePreparingState, isOver);
    }
    EXPECT_THAT(*commander.Player()->BossProgress->Missions, IsEmpty());
}

TEST(LocalServerMissions, APendingBattleRefusesOtherBattlesAndTrainingsOfItsSquad) {
    Commander commander;
    const auto battle = commander.Get<Ref<BattlePreparingStateDTO>>("POST", "/api/battles/campaign/initiate");
    const std::string farm = commander.Player()->FarmProgress->Missions->front()->Id;
    const std::string rival = commander.NextRival().Id;
    EXPECT_EQ(commander.ErrorCodeOf("POST", "/api/battles/farm/initiate/" + farm), 150);
    EXPECT_EQ(commander.ErrorCodeOf("POST", "/api/battles/battle/initiate/" + rival + "/1"), 150);
    const int fighter = battle->BattleInfo->AttackerSquad().AllSoldiers[0]->Identity.Id;
    const std::string train = Format("/api/soldiers/{0}/training/start", fighter);
    EXPECT_EQ(commander.ErrorCodeOf("PUT", train, R"({"Attack":1})"), int(ApiErrorCode::CannotStartTraining));
    EXPECT_EQ(commander.Player()->BattlePreparingState->MissionId, battle->MissionId);
}

TEST(LocalServerMissions, LeavingABattleKeepsTheRewardsOfWonWaves) {
    Commander commander;
    commander.BecomeInvincible();
    PlayerBattleDTO battle;
    do {
        commander.Get<Ref<BattlePreparingStateDTO>>("POST", "/api/battles/campaign/initiate");
        battle = commander.Get<PlayerBattleDTO>("POST", "/api/battles/campaign/continue", noTargets);
    } while (!battle.Player->BattlePreparingState);
    const Money won = battle.TotalReward.Money;
    ASSERT_GT(won.Virtual, 0);
    const auto home = commander.Get<Ref<PlayerDTO>>("POST", "/api/battles/leave");
    EXPECT_EQ(*home->Money, *battle.Player->Money + won);
    EXPECT_EQ(home->SkillPoints, battle.Player->SkillPoints + battle.TotalReward.SkillPoints);
}

TEST(LocalServerMissions, MoneyEarnedByCardsInAWaveIsPaidOnce) {
    Commander commander;
    commander.BecomeInvincible();
    commander.Get<Ref<BattlePreparingStateDTO>>("POST", "/api/battles/campaign/initiate");
    const auto fight = [&] {
        return commander.Get<PlayerBattleDTO>("POST", "/api/battles/campaign/continue", noTargets);
    };
    commander.Change([](PlayerDTO& player) {
        player.BattlePreparingState->BattleInfo->AttackerSquad().MoneyEarned = {0, 1'000'000};
    });
    ASSERT_TRUE(fight().Player->BattlePreparingState) << "one more wave";
    EXPECT_LT(fight().Reward.Money.Virtual, 1'000'000);
}

/// The end of a battle shows a level-up for each level that the soldier's experience reaches.
TEST(LocalServerMissions, SoldiersKeepTheLevelsWonInABattleUpToTheirGradesLimit) {
    Commander commander;
    commander.BecomeInvincible();
    const GameConfigProvider rules = DirectClient::Rules();
    std::vector<int> before;
    commander.Change([&](PlayerDTO& player) {
        for (const Ref<SoldierDTO>& each : player.Army->Soldiers) {
            const int last = rules.GetMaxLevelForGrade(each->Grade);
            if (each->Id % 2) each->Level = last - 1;
            before.push_back(each->Level);
            each->Experience = rules.GetExperience(each->Level + 1) - 1;
        }
    });
    PlayerBattleDTO battle = Fight(commander, "campaign", "/initiate");
    while (battle.Player->BattlePreparingState)
        battle = commander.Get<PlayerBattleDTO>("POST", "/api/battles/campaign/continue", noTargets);
    int risen = 0;
    for (const Ref<SoldierInfo>& each : battle.SimulationInfo->BattleInfo->AttackerSquad().AllSoldiers) {
        const auto& army = battle.Player->Army->Soldiers;
        const auto soldier = std::ranges::find(army, each->Identity.Id, &SoldierDTO::Id);
        const int last = rules.GetMaxLevelForGrade((*soldier)->Grade);
        EXPECT_EQ((*soldier)->Level, std::min(rules.GetLevel(each->Experience), last));
        risen += (*soldier)->Level - before[std::size_t(soldier - army.begin())];
    }
    EXPECT_GT(risen, 0);
}

/// Logs in again and returns the letters of this type in the inbox.
template <class Letter>
static std::vector<Ref<Letter>> LettersOf(Commander& commander) {
    commander.Token = commander.LogIn().Player->AuthToken;
    std::vector<Ref<Letter>> letters;
    for (const auto& each :
         commander.Get<std::vector<Ref<NotificationDTO>>>("GET", "/api/notifications/inbox"))
        if (const Ref<Letter> letter = each.As<Letter>()) letters.push_back(letter);
    return letters;
}
template <class Letter>
static std::ptrdiff_t CountLetters(Commander& commander) {
    return std::ssize(LettersOf<Letter>(commander));
}

TEST(LocalServerMissions, ALeagueEndsWithAMessageAboutItsResult) {
    Commander commander;
    const auto ladder = (*commander.Player()->LadderProgress->Missions)[0];
    const std::string board = "/api/leaderboards/ladder/" + ladder->LadderId;
    const auto table = commander.Get<LadderLeaderboard>("GET", board);
    EXPECT_THAT(table.Leaderboard, SizeIs(31));
    commander.BecomeInvincible();
    commander.Win("ladder", "/initiate/" + ladder->LadderId);
    const auto battles = [&] { return (*commander.Player()->LadderProgress->Missions)[0]->BattlesCount; };
    EXPECT_EQ(battles(), 1);
    const std::string start = "/api/battles/ladder/initiate/" + ladder->LadderId;
    commander.Ask("POST", start);
    EXPECT_TRUE(IsWon(commander.Get<PlayerBattleDTO>("POST", "/api/battles/ladder/continue", noTargets)));
    EXPECT_EQ(commander.Ask("POST", "/api/battles/leave").Status, 200) << "another wave waits";
    EXPECT_EQ(battles(), 1) << "a battle that the player left does not count";
    const auto messages = CountLetters<LadderResultNotificationDTO>(commander);
    commander.Change([](PlayerDTO& player) { (*player.LadderProgress->Missions)[0]->BattlesCount = 1'000; });
    commander.Now = commander.Now + TimeSpan::Days(3);
    EXPECT_EQ(commander.ErrorCodeOf("GET", board), 0) << "the client does not know the next leagues yet";
    commander.Rest();
    const auto results = LettersOf<LadderResultNotificationDTO>(commander);
    ASSERT_EQ(std::ssize(results), messages + 1);
    EXPECT_EQ(results.back()->LadderReward.Money, table.LadderRewardGroups.front().second.Money)
        << "the player has the most battles";
    EXPECT_EQ(commander.ErrorCodeOf("GET", board), 213);
}

/// Also the scenes in which the winners mock the losers have their turns.
TEST(LocalServerMissions, EachBattleOfALeagueHasOtherEnemiesOnOtherDecksThanTheLast) {
    Commander commander;
    commander.BecomeInvincible();
    std::vector<int> lastDecks;
    std::string lastEnemies;
    std::vector<TauntName> taunts;
    for (int battle = 0; battle < 60; ++battle) {
        const auto league = commander.Player()->LadderProgress->Missions->at(1);
        std::map<SoldierClass, int> promised, met;
        for (const auto& each : league->Mission->Enemies) {
            promised[each.Enemy->Class] += each.Count;
            EXPECT_EQ(each.Enemy->Level, PlanMission(league->LadderId, DirectClient::Rules()).Level);
        }
        auto wave = commander.Get<Ref<BattlePreparingStateDTO>>(
            "POST", "/api/battles/ladder/initiate/" + league->LadderId);
        const std::string enemies = wave->BattleInfo->DefenderSquad().Name;
        EXPECT_NE(wave->LocationBack.Segments, std::exchange(lastDecks, wave->LocationBack.Segments));
        EXPECT_NE(enemies, std::exchange(lastEnemies, enemies));
        while (wave) {
            for (const auto& each : wave->BattleInfo->DefenderSquad().AllSoldiers) ++met[each->Class];
            const auto fought =
                commander.Get<PlayerBattleDTO>("POST", "/api/battles/ladder/continue", noTargets);
            if (fought.Taunt) taunts.push_back(*fought.Taunt);
            wave = fought.Player->BattlePreparingState;
        }
        EXPECT_EQ(met, promised) << "as its briefing says";
    }
    ASSERT_GE(taunts.size(), 5u);
    for (std::size_t i = 0; i + 4 <= taunts.size(); ++i)
        EXPECT_EQ(std::set(taunts.begin() + std::ptrdiff_t(i), taunts.begin() + std::ptrdiff_t(i + 4)).size(),
                  4u);
}

TEST(LocalServerMissions, TauntsComeSeldomOnceThePlayerHasSeenEachTwice) {
    constexpr int tooMany = 1000;
    const auto countBattlesWithEightTaunts = [](int seenBefore) {
        Commander commander;
        commander.BecomeInvincible();
        const std::string league = commander.Player()->LadderProgress->Missions->at(0)->LadderId;
        int battles = 0;
        for (int taunts = 0; taunts < 8 && battles < tooMany; ++battles) {
            EditProfile(commander.Host, [=](ServerProfile& profile) { profile.TauntsCount = seenBefore; });
            taunts += Fight(commander, "ladder", "/initiate/" + league).Taunt.has_value();
        }
        return battles;
    };
    const int twice = 2 * int(EnumValues<TauntName>().size());
    const int whenKnown = countBattlesWithEightTaunts(twice);
    EXPECT_LT(countBattlesWithEightTaunts(twice - 1), whenKnown);
    EXPECT_LT(whenKnown, tooMany);
}

TEST(LocalServerMissions, NoNameComesTwiceInATable) {
    Commander commander;
    const auto expectOwnNames = [](const auto& table, const auto& nameOf) {
        std::set<std::string> names;
        for (const auto& each : table) EXPECT_TRUE(names.insert(nameOf(each)).second) << nameOf(each);
    };
    for (const char* own : {"Alpha", "Iron Hounds", "Wild Crew", "Lost Bears", "Night Bears"}) {
        commander.Change([&](PlayerDTO& player) { player.Name = own; });
        const Ref<PlayerDTO> player = commander.Player();
        for (const auto& league : *player->LadderProgress->Missions)
            expectOwnNames(
                commander.Get<LadderLeaderboard>("GET", "/api/leaderboards/ladder/" + league->LadderId)
                    .Leaderboard,
                [](const auto& each) { return each.PlayerName; });
        const auto boards = commander.Get<LeaderboardsDTO>("GET", "/api/leaderboards/get");
        for (const auto& board : {boards.GlobalLeaderboard, boards.RankLeaderboard, boards.LocalLeaderboard})
            expectOwnNames(board, [](const auto& each) { return each->PlayerName; });
    }
}

/// His rating remains, and with it the level of all others.
TEST(LocalServerMissions, ThereIsAlwaysAnEnemyForAPlayerWhoHasRetiredHisBestSoldiers) {
    Commander commander;
    constexpr int best = 4;
    commander.Change([](PlayerDTO& player) {
        player.GameRating = 2'000;
        for (const Ref<SoldierDTO>& each : player.Army->Soldiers) each->Level = best;
    });
    commander.Rest();
    const Ref<PlayerDTO> player = commander.Player();
    const auto levelOf = [](const Ref<MissionSummaryDTO>& mission) {
        return mission->Enemies[0].Enemy->Level;
    };
    EXPECT_LE(levelOf(player->FarmProgress->Missions->front()), best);
    EXPECT_LE(levelOf(player->LadderProgress->Missions->front()->Mission), best);
    EXPECT_GT(levelOf(player->FarmProgress->Missions->back()), best);
}

TEST(LocalServerMissions, ALeagueEndsOnlyAfterTheBattleThatIsUnderWay) {
    Commander commander;
    commander.BecomeInvincible();
    const auto messages = CountLetters<LadderResultNotificationDTO>(commander);
    const auto ladder = (*commander.Player()->LadderProgress->Missions)[0];
    EXPECT_EQ(commander.Ask("POST", "/api/battles/ladder/initiate/" + ladder->LadderId).Status, 200);
    commander.Now = commander.Now + TimeSpan::Days(3);
    EXPECT_EQ(CountLetters<LadderResultNotificationDTO>(commander), messages);
    while (commander.Get<PlayerBattleDTO>("POST", "/api/battles/ladder/continue", noTargets)
               .Player->BattlePreparingState) {}
    EXPECT_EQ(CountLetters<LadderResultNotificationDTO>(commander), messages + 1);
}

TEST(LocalServerMissions, LeagueBattlesKeepTheCarriersDecorationFromTheirStart) {
    using enum BattleLocationName;
    Commander commander;
    commander.BecomeInvincible();
    const auto minutesBefore = [](int year, int month) {
        return DateTime::Of(year, month, 1) - TimeSpan::Minutes(2);
    };
    const std::pair<DateTime, BattleLocationName> cases[] = {
        {minutesBefore(2026, 12), MultiwaveHelicarrier},
        {minutesBefore(2027, 1), MultiwaveHelicarrierChristmas},
        {minutesBefore(2027, 2), MultiwaveHelicarrier},
        {minutesBefore(2027, 3), MultiwaveHelicarrierSpringFestival},
        {DateTime::Of(2027, 3, 1), MultiwaveHelicarrier},
    };
    for (const auto& [begins, place] : cases) {
        commander.Now = begins;
        const auto player = commander.Player();
        commander.Token = player->AuthToken;
        const std::string start =
            "/api/battles/ladder/initiate/" + player->LadderProgress->Missions->front()->LadderId;
        const auto prepared = commander.Get<Ref<BattlePreparingStateDTO>>("POST", start);
        EXPECT_EQ(prepared->LocationBack.LocationName, place) << ToText(begins);
        Ref<BattlePreparingStateDTO> next;
        do {
            commander.Now = commander.Now + TimeSpan::Minutes(3);
            const auto wave =
                commander.Get<PlayerBattleDTO>("POST", "/api/battles/ladder/continue", noTargets);
            EXPECT_EQ(wave.LocationBack.LocationName, place)
                << "it goes on where it began: " << ToText(begins);
            next = wave.Player->BattlePreparingState;
        } while (next);
    }
}

/// The mission's briefing shows this reward, too.
TEST(LocalServerMissions, TheFirstMissionOfTheSecondDayBringsVipTimeOnce) {
    for (const int daysBefore : {0, 2}) {
        Commander commander(StartPreset::Army);
        commander.BecomeInvincible();
        commander.Change([&](PlayerDTO& player) {
            player.CampaignProgress->MissionId =
                CampaignMissionIds(DirectClient::Rules()).at(FirstDayMissions - 1);
            if (daysBefore > 0)
                ExtendSubscription(player, "VipSubscription1", TimeSpan::Days(daysBefore), commander.Now);
        });
        const auto missions = *commander.Player()->CampaignProgress->Missions;
        for (const int daysWon : {0, 3, 0}) {
            const std::string id = commander.Player()->CampaignProgress->MissionId;
            const auto& briefing = **std::ranges::find(missions, id, &MissionSummaryDTO::Id);
            const auto days = [&] {
                const auto vip = commander.Player()->VipSubscription;
                return vip ? vip->Timer->RemainingTime(commander.Now).TotalDays() : 0;
            };
            const double before = days();
            const PlayerBattleDTO battle = Fight(commander, "campaign", "/initiate");
            ASSERT_TRUE(IsWon(battle)) << id;
            EXPECT_EQ(days() - before, daysWon) << id;
            EXPECT_EQ(briefing.Reward.VipSubscriptionId.has_value(), daysWon > 0) << id;
            EXPECT_EQ(battle.Reward.VipSubscriptionId, briefing.Reward.VipSubscriptionId) << id;
            EXPECT_EQ(battle.TotalReward.VipSubscriptionId, briefing.Reward.VipSubscriptionId) << id;
        }
    }
}

TEST(LocalServerMissions, TheVipCampaignOpensAStageADay) {
    Commander commander;
    commander.BecomeInvincible();
    const auto missions = commander.Player()->VipCampaignProgress->MissionsInfo->Missions;
    ASSERT_THAT(missions, SizeIs(3));
    const std::string collect = "/api/battles/vipcampaign/VipCampaign1/collect/Stage1";
    EXPECT_EQ(commander.ErrorCodeOf("PUT", collect), 217);
    using New = VipCampaignStageUnlockedNotificationDTO;
    EXPECT_EQ(CountLetters<New>(commander), 1);
    commander.Win("vipcampaign", "/initiate/" + missions[0]->Id);
    EXPECT_EQ(CountLetters<New>(commander), 0) << "the message disappears after a battle in this stage";
    const std::string start = "/api/battles/vipcampaign/initiate/";
    EXPECT_EQ(commander.ErrorCodeOf("POST", start + missions[0]->Id), 150) << "it is won";
    EXPECT_EQ(commander.Ask("POST", start + missions[1]->Id).Status, 200) << "a VIP plays the others, too";
    commander.Ask("POST", "/api/battles/leave");
    EXPECT_THAT(commander.Get<CollectRewardOperationDTO>("PUT", collect).Rewards, SizeIs(1));
    EXPECT_EQ(commander.ErrorCodeOf("PUT", collect), 217);
    const int news = commander.LogIn().InboxNotifications;
    commander.Now = commander.Now + TimeSpan::Days(1);
    const auto stages = commander.Player()->VipCampaignProgress->VipCampaigns[0]->Stages;
    EXPECT_THAT(stages[1]->Missions, SizeIs(3));
    EXPECT_THAT(stages[2]->Missions, IsEmpty());
    EXPECT_EQ(commander.LogIn().InboxNotifications, news) << "the message doesn't open the inbox";
    EXPECT_EQ(CountLetters<New>(commander), 1) << "of today's stage";
    commander.Now = commander.Now + TimeSpan::Days(1);
    EXPECT_EQ(CountLetters<New>(commander), 0) << "no new one has opened";
}

TEST(LocalServerMissions, TheLastChestOfAVipCampaignCanStillBeOpenedAfterMidnight) {
    Commander commander;
    commander.BecomeInvincible();
    using Gift = VipCampaignAutoCollectedRewardNotificationDTO;
    const auto gifts = CountLetters<Gift>(commander);
    const VipCampaignDTO campaign = *commander.Player()->VipCampaignProgress->VipCampaigns.front();
    for (std::size_t stage = 0; stage < campaign.Stages.size(); ++stage) {
        commander.Now = commander.Now + TimeSpan::Days(1);
        const Ref<PlayerDTO> player = commander.Player();
        commander.Token = player->AuthToken;
        commander.Win("vipcampaign",
                      "/initiate/" + player->VipCampaignProgress->MissionsInfo->Missions.front()->Id);
    }
    commander.Now = commander.Now.Date() + TimeSpan::Days(1);
    const std::string collect =
        Format("/api/battles/vipcampaign/{0}/collect/{1}", campaign.Id, campaign.Stages.back()->Id);
    EXPECT_THAT(commander.Get<CollectRewardOperationDTO>("PUT", collect).Rewards, SizeIs(1));
    EXPECT_EQ(CountLetters<Gift>(commander), gifts + 1)
        << "a login delivers the rewards that were not collected";
}

TEST(LocalServerMissions, ASoldierClassPromisedByAVipStageAppearsAmongTheRecruits) {
    Commander commander;
    const int ravolt = commander.Player()->Army->Soldiers.back()->Id;  // the preset owns him already
    commander.Get<ArmyOperationDTO>("POST", Format("/api/army/soldiers/{0}/sell", ravolt));
    const auto recruits = [&] {
        std::set<SoldierClass> all;
        const Ref<PlayerDTO> player = commander.Player();
        for (const auto& each : player->RecruitingField->Rookies) all.insert(each->InitialProfile.Class);
        return all;
    };
    commander.BecomeInvincible();
    const auto lastIndex = [&] {
        const Ref<PlayerDTO> player = commander.Player();
        return std::ranges::max(player->RecruitingField->Rookies, {}, &Rookie::Index)->Index;
    };
    constexpr int last = 7;
    for (int stage = 1; stage <= last; ++stage, commander.Now = commander.Now + TimeSpan::Days(1)) {
        commander.Token = commander.LogIn().Player->AuthToken;
        EXPECT_EQ(recruits().count(SoldierClass::Ravolt), 0u);
        const int before = lastIndex();
        const auto missions = commander.Player()->VipCampaignProgress->MissionsInfo->Missions;
        commander.Win("vipcampaign", "/initiate/" + missions.front()->Id);
        EXPECT_EQ(lastIndex() > before, stage == last)
            << "a late request for the recruit whom he replaces must not hire him";
    }
    EXPECT_EQ(recruits().count(SoldierClass::Ravolt), 1u) << "the legend stays until the player recruits him";
    const auto countLegends = [&] { return std::ranges::count_if(recruits(), &IsLegendarySoldier); };
    for (int tries = 0; tries < 100 && countLegends() < 2; ++tries)
        commander.Ask("POST", "/api/players/rookies/generate/PaidAdvanced");
    EXPECT_EQ(countLegends(), 2) << "he must not hide others";
    EXPECT_EQ(recruits().count(SoldierClass::Ravolt), 1u);

    EXPECT_EQ(CountLetters<VipCampaignAutoCollectedRewardNotificationDTO>(commander), 2)
        << "the next campaign delivers the unopened chests";
}

TEST(LocalServerMissions, TheClassesOfTheNextStageComeToTheRecruitsBeforeItsChestIsTaken) {
    Commander commander;
    const GameConfigProvider rules = DirectClient::Rules();
    const std::string last = CampaignMissionIds(rules).at(std::size_t(rules.GetMissionIndex(1, 0) - 1));
    for (const bool isWon : {false, true}) {
        commander.Change([&](PlayerDTO& player) {
            player.Money->Virtual = 1'000'000;
            player.CampaignProgress->CurrentStage = 0;
            player.CampaignProgress->MissionId = last;
            player.CampaignProgress->IsStageCompleted = isWon;
        });
        std::set<SoldierClass> seen;
        for (int draws = 0; draws < 40; ++draws) {
            const auto drawn =
                commander.Get<RecruitingFieldOperationDTO>("POST", "/api/players/rookies/generate/Paid");
            for (const auto& each : drawn.RecruitingField->Rookies) seen.insert(each->InitialProfile.Class);
        }
        EXPECT_EQ(seen.contains(SoldierClass::Spy), isWon);
        EXPECT_EQ(seen.contains(SoldierClass::ScoutGirl), isWon);
    }
}

TEST(LocalServerMissions, ARaidGivesTheRewardThatWasShownAndTheHerosBonus) {
    Commander commander;  // the preset is a VIP with a hero
    commander.Change([](PlayerDTO& player) {
        MakeInvincible(player);
        player.GameRating = 0;  // this rank promises no more than the weakest rival
    });
    for (const int id : {1, 2})
        commander.Ask("PUT", "/api/soldiers/" + std::to_string(id) + "/fighterstatus/False");
    const auto raid = [&] {
        const RaidOpponentDTO next = commander.NextRival();
        const PlayerReward reward = Fight(commander, "battle", "/initiate/" + next.Id + "/3").TotalReward;
        EXPECT_EQ(reward.GameRating, next.PossibleReward.GameRating);
        return std::pair(next.PossibleReward, reward);
    };
    const auto [promised, alone] = raid();
    EXPECT_EQ(alone.Money.Virtual, promised.Money.Virtual);
    EXPECT_EQ(commander.ErrorCodeOf("PUT", "/api/soldiers/10/fighterstatus/True"), 0);
    const auto [expected, together] = raid();
    EXPECT_EQ(together.Money.Virtual, expected.Money.Virtual * 11 / 10);
    ASSERT_THAT(together.Metadata.RewardBonuses, SizeIs(1));
    EXPECT_TRUE(together.Metadata.RewardBonuses[0].As<SoldierClassRewardBonus>());
}

/// The rivals of this rating have not reached the highest level of their grade, so they could gain experience.
TEST(LocalServerMissions, NoExperienceAppearsInAttacksOnTheBase) {
    Commander commander;
    commander.Change([](PlayerDTO& player) {
        player.GameRating = 200;
        for (const auto& each : player.Army->Soldiers) each->Attack = each->Defense = each->HealthPoints = 1;
    });
    for (int weeks = 0; weeks < 8; ++weeks) commander.Rest();
    for (const auto& each :
         commander.Get<std::vector<BattleReport>>("GET", "/api/notifications/battleReports")) {
        const auto battle = commander.Get<PlayerBattleDTO>("GET", "/api/battles/replay/" + each.BattleId);
        EXPECT_EQ(std::ranges::count(battle.SimulationInfo->ActionLogs, ActionName::ExperienceChanged,
                                     &ActionLog::ActionName),
                  0);
    }
}

TEST(LocalServerMissions, RaidsAreReportedAndCanBeWatchedAgain) {
    Commander commander;
    const int rating = commander.Player()->GameRating;
    const PlayerBattleDTO raid = Fight(commander, "battle", "/initiate/" + commander.NextRival().Id + "/3");
    EXPECT_EQ(raid.Player->GameRating > rating, IsWon(raid));
    const auto reports = commander.Get<std::vector<BattleReport>>("GET", "/api/notifications/battleReports");
    ASSERT_THAT(reports, SizeIs(2)) << "this one, and the attack on the base";
    EXPECT_TRUE(reports[0].IsAttacker);
    for (const BattleReport& each : reports) {
        const auto again = commander.Get<PlayerBattleDTO>("GET", "/api/battles/replay/" + each.BattleId);
        EXPECT_EQ(IsWon(again), each.Result == BattleResult::Win);
        EXPECT_EQ(again.TotalReward.GameRating, each.Reward.GameRating);
    }
    EXPECT_EQ(commander.ErrorCodeOf("GET", "/api/battles/replay/1-999"), 147);

    const BattleReport& attack = reports[1];
    const std::string revenge = "/initiate/" + attack.BattleId;
    const std::string reward = "/api/battles/defensereward/collect/" + attack.BattleId;
    if (attack.RevengeStatus == RevengeStatus::Open) {
        Fight(commander, "revenge", revenge);
        EXPECT_EQ(commander.ErrorCodeOf("POST", "/api/battles/revenge" + revenge), 145) << "only once";
    } else {
        commander.Get<PlayerResourcesDTO>("PUT", reward);
    }
    EXPECT_EQ(commander.ErrorCodeOf("PUT", reward), 144);
}

TEST(LocalServerMissions, ALostRaidLowersTheRatingAndLessWithASubscription) {
    std::vector<int> losses;
    for (const bool isVip : {true, false}) {
        Commander commander;
        commander.Change([&](PlayerDTO& player) {
            for (const Ref<SoldierDTO>& each : player.Army->Soldiers) MakeWeak(*each);
            if (!isVip) player.VipSubscription = nullptr;
        });
        const Ref<PlayerDTO> before = commander.Player();
        ASSERT_EQ(bool(before->VipSubscription), isVip);
        const PlayerBattleDTO raid =
            Fight(commander, "battle", "/initiate/" + commander.NextRival().Id + "/3");
        ASSERT_FALSE(IsWon(raid));
        losses.push_back(before->GameRating - raid.Player->GameRating);
        EXPECT_EQ(raid.Player->BattlesStats->BattlesWon, before->BattlesStats->BattlesWon);
    }
    EXPECT_GT(losses[0], 0);
    EXPECT_LT(losses[0], losses[1]);
}

TEST(LocalServerMissions, ARaidBringsAtLeastWhatTheListOfRanksPromises) {
    constexpr int own = 2'300, atLeast = 600;  // of a lieutenant, and of the private whom he attacks
    for (const int rivalsRating : {0, 1'400}) {
        Commander commander;
        commander.Change([&](PlayerDTO& player) {
            MakeInvincible(player);
            player.GameRating = 950;
            player.RaidProgress->Opponents = {RivalId(0, rivalsRating, 1)};
        });
        const RaidOpponentDTO rival = commander.NextRival();
        const PlayerReward won = Fight(commander, "battle", "/initiate/" + rival.Id + "/1").TotalReward;
        int bonus = 0;
        for (const auto& each : won.Metadata.RewardBonuses)
            if (const auto rank = each.As<PlayerRankRewardBonus>()) {
                EXPECT_EQ(rank->PlayerRank, PlayerRank::Lieutenant);
                bonus += rank->BonusAmount->Money.Virtual;
            }
        EXPECT_EQ(bonus, rivalsRating == 0 ? own - atLeast : 0);
        EXPECT_GE(won.Money.Virtual, own);
        EXPECT_EQ(won.Money.Virtual, rival.PossibleReward.Money.Virtual) << "as the briefing says";
    }
}

TEST(LocalServerMissions, VideosBringSuppliesIntoEachBattleUntilTheDaysVideosAreOver) {
    Commander commander;
    const auto watch = [&](BattleConsumableName supply) {
        return commander.ErrorCodeOf("POST", Format("/api/ads/reward/battleconsumable/{0}/0", int(supply)));
    };
    constexpr int refused = int(ApiErrorCode::CannotApplyAdReward);
    for (int battle = 0; battle < 4; ++battle) {
        commander.Ask("POST", "/api/battles/campaign/initiate");
        const bool isLeft = battle < 3;
        EXPECT_EQ(watch(BattleConsumableName::Healing), isLeft ? 0 : refused) << battle;
        EXPECT_EQ(watch(BattleConsumableName::Healing), refused) << "once in a battle";
        commander.Ask("POST", "/api/battles/leave");
    }
}

TEST(LocalServerMissions, TheBaseIsAttackedWhileThePlayerIsAway) {
    Commander commander;
    for (int night = 0; night < 5; ++night) {
        const DateTime left = commander.Now;
        commander.Now = left + TimeSpan::Minutes(241);
        commander.Token = commander.LogIn().Player->AuthToken;
        const auto reports =
            commander.Get<std::vector<BattleReport>>("GET", "/api/notifications/battleReports");
        EXPECT_TRUE(std::ranges::is_sorted(reports, std::greater(), &BattleReport::CreatedAt));
        EXPECT_GT(reports[0].CreatedAt, left);
        EXPECT_LT(reports[0].CreatedAt, commander.Now);
    }
}

TEST(LocalServerMissions, AReportWithUncollectedGoldIsKeptHoweverManyBattlesFollow) {
    Commander commander;
    const auto limit = std::size_t(DirectClient::Rules().GameConfig().BattleReportsLimit);
    EditProfile(commander.Host, [&](ServerProfile& profile) {
        profile.Reports = std::vector<BattleReport>(limit);
        profile.Reports.back().BattleId = "held";
        profile.Reports.back().DefenseReward = {3, 0};
    });
    Fight(commander, "battle", "/initiate/" + commander.NextRival().Id + "/1");
    EXPECT_THAT(commander.Get<std::vector<BattleReport>>("GET", "/api/notifications/battleReports"),
                SizeIs(limit));
    EXPECT_EQ(commander.ErrorCodeOf("PUT", "/api/battles/defensereward/collect/held"), 0);
}

TEST(LocalServerMissions, GoldThatIsNeverCollectedKeepsNoOldReports) {
    Commander commander;
    const int limit = DirectClient::Rules().GameConfig().BattleReportsLimit;
    constexpr int held = 400;
    EditProfile(commander.Host, [&](ServerProfile& profile) {
        profile.Reports.clear();
        for (int i = 0; i < held; ++i) {
            profile.Reports.push_back({.BattleId = std::to_string(i)});
            profile.Reports.back().DefenseReward = {2, 0};
        }
        profile.SeenReports = held;
    });
    Fight(commander, "battle", "/initiate/" + commander.NextRival().Id + "/1");
    EXPECT_EQ(commander.LogIn().AttackedNotifications, 0);
    const auto reports = commander.Get<std::vector<BattleReport>>("GET", "/api/notifications/battleReports");
    ASSERT_THAT(reports, SizeIs(limit));
    int gold = 0;
    for (const BattleReport& each : reports) gold += each.DefenseReward.Real;
    EXPECT_EQ(gold, 2 * held);
}

TEST(LocalServerMissions, AnAttackStaysNewWhileThePlayerAttacksOthers) {
    Commander commander;
    const int limit = DirectClient::Rules().GameConfig().BattleReportsLimit;
    EditProfile(commander.Host, [&](ServerProfile& profile) {
        profile.Reports = std::vector<BattleReport>(std::size_t(limit));
        profile.SeenReports = limit - 1;
    });
    Fight(commander, "battle", "/initiate/" + commander.NextRival().Id + "/1");
    EXPECT_EQ(commander.LogIn().AttackedNotifications, 1);
}

TEST(LocalServerMissions, AnOpponentWhoHasJustReplacedAnotherCannotBeReplacedYet) {
    Commander commander;
    const auto rivals = [&] {
        return commander.Get<std::vector<Ref<RaidOpponentDTO>>>("GET", "/api/players/opponents");
    };
    const std::string exchange = "/api/players/opponent/reroll/";
    const auto next = commander.Get<Ref<RaidOpponentDTO>>("PUT", exchange + rivals()[0]->Id);
    EXPECT_EQ(rivals()[0]->RerollRemainingTime, next->RerollRemainingTime)
        << "the time also stands in the list of opponents";
    EXPECT_EQ(commander.ErrorCodeOf("PUT", exchange + next->Id), 42);
    EXPECT_EQ(rivals()[1]->RerollRemainingTime, TimeSpan());
    EXPECT_EQ(commander.ErrorCodeOf("PUT", exchange + rivals()[1]->Id), 0);
    commander.Now = commander.Now + next->RerollRemainingTime;
    EXPECT_EQ(commander.ErrorCodeOf("PUT", exchange + next->Id), 0);
}

TEST(LocalServerMissions, MissionsAndOpponentsOnTheMapStayValidUntilTheClientAsksForNewOnes) {
    Commander commander;
    const auto farm = commander.Player()->FarmProgress;
    const std::string rival = commander.NextRival().Id,
                      run = "/api/battles/farm/initiate/" + farm->Missions->front()->Id;
    commander.Now = commander.Now + TimeSpan::Hours(5);
    EXPECT_EQ(commander.ErrorCodeOf("POST", run), 0);
    commander.Ask("POST", "/api/battles/leave");
    commander.Ask("PUT", Format("/api/players/farm/synchronize/{0}", farm->MissionsVersion));
    EXPECT_EQ(commander.ErrorCodeOf("POST", run), int(ApiErrorCode::FarmNotFound));
    commander.Token = commander.LogIn().Player->AuthToken;
    EXPECT_EQ(commander.ErrorCodeOf("POST", "/api/battles/battle/initiate/" + rival + "/1"), 0);
    commander.Ask("POST", "/api/battles/leave");
    EXPECT_NE(commander.NextRival().Id, rival);
}

TEST(LocalServerMissions, HealingAirStrikesAndRefillsArePossibleAsOftenAsAllowed) {
    Commander commander;
    const auto state = commander.Get<Ref<BattlePreparingStateDTO>>("POST", "/api/battles/campaign/initiate");
    EXPECT_EQ(commander.ErrorCodeOf("PUT", "/api/battles/soldier/1/heal"), 154)
        << "the soldier is not wounded";
    EXPECT_EQ(commander.ErrorCodeOf("PUT", "/api/battles/soldier/1/resurrect"), 155);
    EXPECT_EQ(commander.Ask("PUT", "/api/battles/target/1/airstrike").Status, 200);
    EXPECT_EQ(commander.ErrorCodeOf("PUT", "/api/battles/target/2/airstrike"), 158) << "a target is there";
    const auto prepared = commander.Player()->BattlePreparingState->BattleInfo;
    EXPECT_EQ(prepared->AttackerSquad().AirStrikeAction.CurrentCount,
              state->BattleInfo->AttackerSquad().AirStrikeAction.CurrentCount - 1);
    EXPECT_EQ(commander.Ask("PUT", "/api/battles/airstrike/reset").Status, 200);
    EXPECT_EQ(commander.ErrorCodeOf("PUT", "/api/battles/airstrike/reset"), 159);
    EXPECT_EQ(commander.Ask("PUT", "/api/battles/healings/refill").Status, 200);
    EXPECT_EQ(commander.ErrorCodeOf("PUT", "/api/battles/healings/refill"), 182) << "once in a battle";
    EXPECT_EQ(commander.ErrorCodeOf("POST", "/api/battles/farm/continue", noTargets), 151)
        << "another battle waits";
    EXPECT_FALSE(commander.Get<Ref<PlayerDTO>>("POST", "/api/battles/leave")->BattlePreparingState);
    EXPECT_EQ(commander.ErrorCodeOf("POST", "/api/battles/leave"), 152);
}

TEST(LocalServerMissions, DevelopersCanRequestARandomBattleWithoutALogin) {
    DirectClient visitor;
    visitor.Token = "";
    EXPECT_THAT(visitor.Get<SimulationInfo>("GET", "/api/tests/battle/random").ActionLogs,
                testing::Not(IsEmpty()));
}

}  // namespace
}  // namespace kestrova::local_server

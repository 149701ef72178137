#include "configuration/document/client_config.h"
#include "configuration/lookup.h"
#include "local_server/balance.h"
#include "local_server/endpoint.h"
#include "local_server/progress.h"

namespace kestrova::local_server {

using namespace networking;
using configuration::DailyBossOpponentConfig;

namespace {

Ref<DailyBossOpponentDTO> FindBoss(const Call& call, std::string_view id) {
    for (const Ref<DailyBossOpponentDTO>& each : call.Player.DailyBossProgress->ScheduledBosses)
        if (each->Id == id) return each;
    return {};
}

Ref<DailyBossOpponentDTO> Schedule(const DailyBossOpponentConfig& config, DateTime start) {
    const Ref<DailyBossOpponentDTO> boss = New<DailyBossOpponentDTO>();
    boss->Id = config.BossId;
    boss->ActivityTimer = StartedTimer(config.Duration, start);
    boss->VisibilityTimer = StartedTimer(config.Duration, start);
    for (const auto& stage : config.StagesConfig)
        boss->StageStates.push_back({.StageIndex = stage.StageIndex});
    return boss;
}

/// Whether the configuration still has this boss, with the same stages.
bool IsInConfiguration(const Call& call, const DailyBossOpponentDTO& boss) {
    const auto* const config =
        configuration::Find(call.Visit.Realm.Document->DailyBossMissionsConfig->OpponentsConfig,
                            &DailyBossOpponentConfig::BossId, boss.Id);
    return config && std::ranges::equal(config->StagesConfig, boss.StageStates, {},
                                        &configuration::DailyBossStageConfig::StageIndex,
                                        &DailyBossOpponentStageStateDTO::StageIndex);
}

/// Removes the boss's id from a battle if the boss has left: the client would look for his stages in the configuration.
void ReleaseBattle(const Call& call) {
    const auto battle = call.Player.BattlePreparingState.As<DailyBossBattlePreparingStateDTO>();
    if (battle && !FindBoss(call, battle->DailyBossId)) battle->DailyBossId.clear();
}

/// Sets the bosses that the map announces: the one who comes next, even if he is also here today, or several if they
/// come at the same time.
void AnnounceNext(Call& call) {
    auto& next = call.Player.DailyBossProgress->NextBosses;
    next.clear();
    std::optional<DateTime> soonest;
    for (const auto& config : call.Visit.Realm.Document->DailyBossMissionsConfig->OpponentsConfig) {
        const auto start = ScheduleTrigger(config.Schedule).GetNextFireTime(call.Now);
        if (!start || (soonest && *soonest < *start)) continue;
        if (soonest != start) next.clear();
        soonest = start;
        next.Add(config.BossId, *start - call.Now);
    }
}

}  // namespace

void RenewDailyBosses(Call& call) {
    DailyBossProgressDTO& progress = *call.Player.DailyBossProgress;
    auto changes = std::erase_if(progress.ScheduledBosses, [&](const auto& each) {
        return each->ActivityTimer->IsCompleted(call.Now) || !IsInConfiguration(call, *each);
    });
    ReleaseBattle(call);
    if (!IsUnlocked(call, MissionType::DailyBoss)) return;
    AnnounceNext(call);
    for (const auto& config : call.Visit.Realm.Document->DailyBossMissionsConfig->OpponentsConfig) {
        const auto start = ScheduleTrigger(config.Schedule).GetPreviousFireTime(call.Now);
        if (!start || *start + config.Duration <= call.Now || FindBoss(call, config.BossId)) continue;
        // The ratings of a boss's last appearance do not count any more.
        std::erase_if(progress.BossStageResults,
                      [&](const auto& each) { return each->BossId == config.BossId; });
        progress.ScheduledBosses.push_back(Schedule(config, *start));
        ++changes;
    }
    int& rating = call.Profile.DailyBossRating;
    if (changes == 0 && (rating >= 0 || progress.ScheduledBosses.empty())) return;
    rating = call.Player.GameRating;
    ++progress.MissionsVersion;
    progress.Missions.emplace();
    for (const Ref<DailyBossOpponentDTO>& each : progress.ScheduledBosses)
        for (const std::string& id : call.Rules.GetDailyBossMissionIds(each->Id))
            progress.Missions->push_back(Summarize(PlanFor(call.Profile, id, call.Rules), call.Rules));
}

void EndDailyBossMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon) {
    constexpr int bestRating = 3;
    const auto& fought = static_cast<const DailyBossBattlePreparingStateDTO&>(battle);
    const Ref<DailyBossOpponentDTO> boss = FindBoss(call, fought.DailyBossId);
    if (!boss) return;  // the boss left before the battle ended
    const auto missions = call.Rules.GetDailyBossMissionIds(boss->Id);
    const auto index = std::size_t(std::ranges::find(missions, battle.MissionId) - missions.begin());
    DailyBossOpponentStageStateDTO& stage = boss->StageStates.at(index);
    ++stage.AttemptsCount;
    if (!isWon) {
        // At least 1, since 0 means full health. The boss may have died in a battle that his helpers won.
        stage.Health = std::max(1, battle.BattleInfo->DefenderSquad().AllSoldiers.back()->Health);
        return;
    }
    auto& results = call.Player.DailyBossProgress->BossStageResults;
    auto result = std::ranges::find_if(results, [&](const auto& each) {
        return each->BossId == boss->Id && each->StageIndex == stage.StageIndex;
    });
    if (result == results.end())
        result = results.insert(
            result, New(DailyBossStageResultDTO{.BossId = boss->Id, .StageIndex = stage.StageIndex}));
    (*result)->Rating = std::max((*result)->Rating, std::max(1, bestRating + 1 - stage.AttemptsCount));
    const int rating = (*result)->Rating;
    stage.Health = 0;  // full health for the next attempt
    stage.AttemptsCount = 0;
    if (rating < call.Rules.GetRequiredDailyBossRatingToUnlockNextStage()) return;
    if (index + 1 == boss->StageStates.size()) boss->IsCompleted = true;
    else boss->ActiveStageIndex = std::max(boss->ActiveStageIndex, int(index) + 1);
}

namespace {

/// Whether the player can fight this stage: the first one, those that he has won, and the next.
bool IsStageOpen(const Call& call, const DailyBossOpponentDTO& boss, int stage) {
    const auto& results = call.Player.DailyBossProgress->BossStageResults;
    return stage >= 0 && stage < int(boss.StageStates.size()) &&
           (stage == 0 ||
            std::ranges::any_of(
                results,
                [&](const auto& each) { return each->BossId == boss.Id && each->StageIndex + 1 >= stage; }));
}

Ref<BattlePreparingStateDTO> Start(Call& call, std::string bossId, int stage) {
    const Ref<DailyBossOpponentDTO> boss = FindBoss(call, bossId);
    if (!boss || boss->IsCompleted || !IsStageOpen(call, *boss, stage))
        throw Refusal(ApiErrorCode::CannotInitiateBattle, "This stage is not open.");
    const Ref<DailyBossBattlePreparingStateDTO> battle = New<DailyBossBattlePreparingStateDTO>();
    static_cast<BattlePreparingStateDTO&>(*battle) =
        *PrepareMission(call, call.Rules.GetDailyBossMissionId(bossId, stage), BattleType::DailyBossMission);
    battle->DailyBossId = bossId;
    call.Player.BattlePreparingState = battle;
    return battle;
}

Ref<DailyBossProgressDTO> Synchronize(Call& call, std::int64_t version) {
    return GetProgressForClient(call, &PlayerDTO::DailyBossProgress, &MissionVersions::DailyBoss, version);
}

const EndpointTable table = {
    Row("POST", "/api/battles/dailyBoss/{boss}/stage/{index}/initiate", Start),
    Row("POST", "/api/battles/dailyBoss/continue", ContinueBattle<BattleType::DailyBossMission>),
    Row("PUT", "/api/players/dailyBoss/synchronize/{version}", Synchronize),
};

}  // namespace

}  // namespace kestrova::local_server

#include "model/missions/daily_boss_progress.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "foundation/collections.h"
#include "foundation/server_time.h"
#include "model/army/soldier_utils.h"
#include "model/ask.h"
#include "networking/mapping/entities_dto_mapper.h"

#include <algorithm>

namespace kestrova::model {

DailyBoss::DailyBoss(const DailyBossData& data)
    : Runnable(data.ActivityTimer),
      Id(data.Id),
      ActiveStageIndex(data.ActiveStageIndex),
      IsCompleted(data.IsCompleted),
      VisibilityTimer(std::make_shared<const CountdownTimer>(data.VisibilityTimer)),
      stages_(data.Stages) {
    std::ranges::stable_sort(stages_, {}, &model::Stage::Index);
}

std::shared_ptr<DailyBoss> DailyBossProgress::SelectedDailyBoss() const {
    if (auto boss = GetBoss(SelectedMission().Id)) return boss;
    throw InvalidOperationError("The daily boss " + SelectedMission().Id + " is not here.");
}
std::shared_ptr<const MissionSummary> DailyBossProgress::GetMission(const std::string& bossId,
                                                                    int stageIndex) const {
    const std::string id = GameConfigProvider().GetDailyBossMissionId(bossId, stageIndex);
    if (auto mission = FindMissionSummary(storage_.Entity(), id)) return mission;
    throw InvalidOperationError("There is no daily boss mission " + id + ".");
}

std::shared_ptr<DailyBoss> DailyBossProgress::GetBoss(const std::string& id) const {
    const auto found = std::ranges::find(scheduled_, id, [](const auto& boss) { return boss->Id; });
    return found == scheduled_.end() ? nullptr : *found;
}
int DailyBossProgress::GetRating(const DailyBoss& boss, int stageIndex) const {
    for (const DailyBossStageResult& result : results_)
        if (result.DailyBossOpponentId == boss.Id && result.StageIndex == stageIndex) return result.Rating;
    return 0;
}
int DailyBossProgress::GetHighestOpenStage(const DailyBoss& boss) const {
    int open = 0;
    for (const DailyBossStageResult& result : results_)
        if (result.DailyBossOpponentId == boss.Id && result.StageIndex < int(boss.Stages().size()))
            open = std::max(open, result.StageIndex + 1);
    return open;
}
float DailyBossProgress::GetHealthShare(const DailyBoss& boss, int stageIndex) const {
    const Stage& stage = boss.Stages().at(std::size_t(stageIndex));
    if (stage.Attempts < 1) return 1;
    const int full = GetFullHealth(*GetMission(boss.Id, stageIndex));
    return full < 1 ? 1.f : std::min(float(stage.Health) / float(full), 1.f);
}

int DailyBossProgress::GetFullHealth(const MissionSummary& mission) {
    std::vector<SkillPointer> squad;
    for (const auto& enemy : mission.Enemies)
        for (auto& skill : enemy.Soldier.ActiveSkills()) squad.push_back(std::move(skill));
    int points = 0;
    for (const auto& enemy : mission.Enemies)
        if (IsEnemyBossSoldier(enemy.Soldier.Class))
            points += enemy.Soldier.HealthPoints + SoldierUtils::GetParameterTotalIncrease(
                                                       enemy.Soldier.Class, enemy.Soldier.ActiveSkills(),
                                                       squad, BaseParameter::HealthPoints);
    return GameConfigProvider().GetMaxHealth(points);
}

Runnables DailyBossProgress::GetRunnables() const {
    if (!storage_.IsReadyToUse()) return {};
    Runnables runnables(scheduled_.begin(), scheduled_.end());
    runnables.insert(runnables.end(), upcoming_.begin(), upcoming_.end());
    return runnables;
}

void DailyBossProgress::UpdateData(const DailyBossProgressData& data) {
    expirations_.Disconnect();
    scheduled_.clear();
    upcoming_.clear();
    // Some bosses stay visible after their time is over. Don't synchronize for them, because each answer would cause
    // the next request.
    const auto listen = [this](Runnable& boss) {
        if (boss.IsInProgress()) expirations_ += boss.ProcessCompleted.Connect([this] { Synchronize(); });
    };
    for (const DailyBossData& boss : data.ScheduledDailyBossOpponentsData)
        listen(*scheduled_.emplace_back(std::make_shared<DailyBoss>(boss)));
    for (const auto& [id, remaining] : data.NextDailyBossOpponents) {
        const auto timer = New<QuickTimer>();
        timer->Start(ServerTime::GetClientRemainingTime(remaining));
        listen(*upcoming_.emplace_back(std::make_shared<UpcomingDailyBoss>(id, timer)));
    }
    results_ = data.DailyBossStageResults;
}

/// Selects the boss and his stage first, because nothing is selected if the battle was running when the game was
/// closed.
void DailyBossProgress::GoToBattleLocation(const BattlePreparingState& state) {
    if (!state->DailyBossId.empty()) {
        const auto stages = GameConfigProvider().GetDailyBossMissionIds(state->DailyBossId);
        const int stage = FindIndex(stages, [&](const std::string& id) { return id == state->MissionId; });
        SelectMission({BattleType::DailyBossMission, state->DailyBossId, std::max(stage, 0)});
    }
    BattleLauncher::GoToBattleLocation(state);
}

/// The data of the stage that the player has selected. It may be a lower one than the boss's active stage.
static const Stage& StageOf(const DailyBoss& boss, const MissionKey& mission) {
    return boss.Stages().at(std::size_t(mission.Stage));
}

int DailyBossProgress::GetSelectedStageHealth() const {
    const auto boss = GetBoss(SelectedMission().Id);
    if (!boss) return 0;
    const int health = StageOf(*boss, SelectedMission()).Health;
    if (health != 0) return health;
    // If the battle began before midnight, the list may already contain other bosses, so the mission may be missing.
    const std::string id = GameConfigProvider().GetDailyBossMissionId(boss->Id, SelectedMission().Stage);
    const auto mission = FindMissionSummary(storage_.Entity(), id);
    return mission ? GetFullHealth(*mission) : 0;
}

void DailyBossProgress::MissionComponent_ContinueMissionSucceeded(const BattleLogReceivedEventArgs& wave) {
    const auto before = GetBoss(SelectedMission().Id);
    const int healthBefore = GetSelectedStageHealth();
    BattleLauncher::MissionComponent_ContinueMissionSucceeded(wave);
    const auto boss = GetBoss(SelectedMission().Id);  // a new object, with the boss's health after the battle
    if (!boss || !IsLastWave(*wave.Profile)) return;
    // Count from the attempts before the battle, because a victory resets them to 0.
    const int attempts = before ? StageOf(*before, SelectedMission()).Attempts + 1 : 1;
    AnalyticLogger::DailyBossBattle battle{.BossId = boss->Id,
                                           .Stage = SelectedMission().Stage,
                                           .Attempts = attempts,
                                           .HealthBefore = healthBefore,
                                           .HealthAfter = StageOf(*boss, SelectedMission()).Health,
                                           .BossesCount = int(scheduled_.size()),
                                           .Result = wave.BattleData->BattleResult};
    for (const SoldierBattleResultData& each : wave.BattleData->PlayerArmyResult)
        battle.Troopers.emplace_back(each.Class, each.Level);
    std::ranges::stable_sort(battle.Troopers, {}, [](const auto& each) { return EnumName(each.first); });
    AnalyticLogger::LogDailyBoss(battle);
}

void DailyBossProgress::Synchronize() {
    Ask(answers_, component_.Synchronize(storage_.ConfigVersion()),
        [this](const Ref<networking::DailyBossProgressDTO>& progress) {
            const DailyBossProgressData data = ToEntity(networking::Need(progress));
            storage_.Receive(progress, progress->Missions.has_value());
            UpdateData(data);
            Updated.Raise();
        });
}

}  // namespace kestrova::model

#include "model/missions/daily_boss_progress.h"

#include "configuration/game_config_provider.h"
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
      stages_(data.Stages),
      visibilityTimer_(data.VisibilityTimer) {
    std::ranges::stable_sort(stages_, {}, &model::Stage::Index);
}

std::shared_ptr<DailyBoss> DailyBossProgress::SelectedDailyBoss() const {
    const auto found =
        std::ranges::find(scheduled_, selectedBossId_, [](const auto& boss) { return boss->Id; });
    if (found == scheduled_.end())
        throw InvalidOperationError("The daily boss " + selectedBossId_ + " is not here.");
    return *found;
}
std::shared_ptr<const MissionSummary> DailyBossProgress::GetMission(const std::string& bossId,
                                                                    int stageIndex) const {
    const std::string id = GameConfigProvider().GetDailyBossMissionId(bossId, stageIndex);
    if (auto mission = FindMissionSummary(storage_.Entity(), id)) return mission;
    throw InvalidOperationError("There is no daily boss mission " + id + ".");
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
    // Some stay visible when their time is over. Of them the server has said all that it knows.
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

void DailyBossProgress::SelectMission(const std::string& bossId, int stageIndex) {
    selectedBossId_ = bossId;
    selectedStageIndex_ = stageIndex;
}
/// A battle from before the game was closed selects its boss, too.
void DailyBossProgress::GoToBattleLocation(const BattlePreparingState& state) {
    if (state->DailyBossId != selectedBossId_ && !state->DailyBossId.empty()) {
        selectedBossId_ = state->DailyBossId;
        for (const auto& boss : scheduled_)
            if (boss->Id == selectedBossId_) selectedStageIndex_ = boss->ActiveStageIndex;
    }
    BattleLauncher::GoToBattleLocation(state);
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

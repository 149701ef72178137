#include "networking/mapping/entities_dto_mapper.h"

#include <algorithm>

namespace kestrova::networking {

model::MissionSummary ToEntity(const MissionSummaryDTO& dto) {
    model::MissionSummary mission{
        .Id = dto.Id, .NameKey = dto.Name, .Level = dto.Level, .Reward = dto.Reward};
    for (const MissionEnemySummaryDTO& enemy : dto.Enemies)
        mission.Enemies.push_back({ToEntity(Need(enemy.Enemy)), enemy.Count});
    if (dto.InitCondition)
        mission.InitCondition = {dto.InitCondition->RequiredClasses, dto.InitCondition->ForbiddenClasses};
    return mission;
}

model::Missions ToEntities(const MissionSummaries& dtos) {
    model::Missions missions;
    missions.reserve(dtos.size());
    for (const auto& dto : dtos)
        missions.push_back(dto ? std::make_shared<const model::MissionSummary>(ToEntity(*dto)) : nullptr);
    return missions;
}

model::CampaignProgressData ToEntity(const CampaignProgressDTO& dto) {
    return {.Name = dto.Name,
            .IsCompleted = dto.IsCompleted,
            .MissionId = dto.MissionId,
            .CurrentStage = dto.CurrentStage,
            .IsStageCompleted = dto.IsStageCompleted};
}

static model::DailyBossData ToEntity(const DailyBossOpponentDTO& dto) {
    Need(dto.ActivityTimer);
    Need(dto.VisibilityTimer);
    model::DailyBossData boss{.Id = dto.Id,
                              .ActivityTimer = dto.ActivityTimer,
                              .VisibilityTimer = dto.VisibilityTimer,
                              .ActiveStageIndex = dto.ActiveStageIndex,
                              .IsCompleted = dto.IsCompleted};
    for (const auto& stage : dto.StageStates)
        boss.Stages.push_back({stage.StageIndex, stage.AttemptsCount, stage.Health});
    return boss;
}
model::DailyBossProgressData ToEntity(const DailyBossProgressDTO& dto) {
    model::DailyBossProgressData data{.NextDailyBossOpponents = dto.NextBosses};
    for (const auto& boss : dto.ScheduledBosses)
        if (boss) data.ScheduledDailyBossOpponentsData.push_back(ToEntity(*boss));
    for (const auto& result : dto.BossStageResults)
        if (result)
            data.DailyBossStageResults.push_back({result->BossId, result->StageIndex, result->Rating});
    return data;
}

static model::VipCampaignStageData ToEntity(const VipCampaignStageDTO& dto) {
    model::VipCampaignStageData stage{.Id = dto.Id,
                                      .Reward = dto.Reward,
                                      .IsRewardCollected = dto.IsRewardCollected,
                                      .CompletedAt = dto.CompletedAt,
                                      .InitialMissionsCount = dto.MissionsCount};
    for (const auto& mission : dto.Missions)
        if (mission) stage.Missions.push_back({mission->Id, mission->IsCompleted});
    return stage;
}
model::VipCampaignProgressData ToEntity(const VipCampaignProgressDTO& dto) {
    model::VipCampaignProgressData data{.IsInitialized = dto.IsInitialized, .Count = dto.Count};
    for (const auto& campaign : dto.VipCampaigns) {
        if (!campaign) continue;  // don't throw an error, because the login would fail
        model::VipCampaignData& added = data.VipCampaigns.emplace_back(
            campaign->Id, std::vector<model::VipCampaignStageData>(), campaign->BonusVipSubscriptionId);
        for (const auto& stage : campaign->Stages)
            if (stage) added.Stages.push_back(ToEntity(*stage));
    }
    return data;
}

model::RaidProgressData ToEntity(const RaidProgressDTO& dto) {
    Need(dto.Timer);
    return {.Timer = dto.Timer,
            .OpponentsCount =
                int(std::ranges::count_if(dto.Opponents, [](const std::string& id) { return !id.empty(); }))};
}

model::RaidOpponentData ToEntity(const RaidOpponentDTO& dto) {
    model::RaidOpponentData opponent{
        .Id = dto.Id,
        .Name = dto.Name,
        .GameRating = dto.GameRating,
        .IsAvailable = !dto.HasShield && !dto.IsOnline,
        .PossibleReward = dto.PossibleReward,
        .RerollBecomeAvailableCountdown = SimpleTimer::Create(dto.RerollRemainingTime)};
    for (const auto& soldier : dto.Soldiers) {
        model::AbstractSoldierData& added =
            opponent.Soldiers.emplace_back(ToEntity(static_cast<const AbstractSoldierDTO&>(Need(soldier))));
        added.Experience = soldier->Experience;
        added.NextTrainingNumber = Need(soldier->Training).Number + 1;
    }
    return opponent;
}

model::LadderLeaderboardsData ToEntity(const LadderLeaderboard& dto) {
    model::LadderLeaderboardsData data{.Rank = dto.Rank,
                                       .DistributedLadderAwardedGroups = dto.LadderRewardGroups,
                                       .Leaderboard = dto.Leaderboard};
    std::ranges::stable_sort(data.DistributedLadderAwardedGroups, {}, &std::pair<int, PlayerReward>::first);
    return data;
}

}  // namespace kestrova::networking

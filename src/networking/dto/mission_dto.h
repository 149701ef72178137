#pragma once

#include "foundation/game/battle_location.h"
#include "foundation/game/mission_type.h"
#include "foundation/game/player_rank.h"
#include "foundation/game/player_reward.h"
#include "networking/dto/army_dto.h"

#include <optional>

namespace kestrova::networking {

// Records for missions of all kinds.

/// The soldier classes that a mission requires and forbids.
struct InitMissionConditionDTO {
    RECORD(InitMissionConditionDTO)
    FIELD(std::vector<SoldierClass>, RequiredClasses)
    FIELD(std::vector<SoldierClass>, ForbiddenClasses)
};
struct MissionEnemySummaryDTO {
    RECORD(MissionEnemySummaryDTO)
    FIELD(int, Count)
    FIELD(Ref<AbstractSoldierDTO>, Enemy)
};
struct MissionSummaryDTO {
    RECORD(MissionSummaryDTO)
    FIELD(std::string, Id)
    FIELD(std::string, Name)  // text key
    FIELD(int, Level)
    FIELD(PlayerReward, Reward)
    FIELD(std::vector<MissionEnemySummaryDTO>, Enemies)
    FIELD(Ref<InitMissionConditionDTO>, InitCondition)
};
using MissionSummaries = std::vector<Ref<MissionSummaryDTO>>;

// The progress in each kind of mission. If the list of missions is missing, the client keeps its stored list.
struct CampaignProgressDTO {
    RECORD(CampaignProgressDTO)
    FIELD(int, MissionsVersion)
    FIELD(std::string, Name)
    FIELD(std::string, MissionId)
    FIELD(int, CurrentStage)
    FIELD(bool, IsStageCompleted)
    FIELD(bool, IsCompleted)
    FIELD(std::optional<MissionSummaries>, Missions)
};
struct FarmProgressDTO {
    RECORD(FarmProgressDTO)
    FIELD(std::int64_t, MissionsVersion)
    FIELD(std::optional<MissionSummaries>, Missions)
    FIELD(Ref<QuickTimer>, Timer)
};

struct BossOpponentDTO {
    RECORD(BossOpponentDTO)
    FIELD(Ref<MissionSummaryDTO>, Mission)
    FIELD(Ref<QuickTimer>, Timer)
};
struct BossProgressDTO {
    RECORD(BossProgressDTO)
    FIELD(std::int64_t, MissionsVersion)
    FIELD(int, AttacksWonCounter)
    FIELD(std::optional<std::vector<Ref<BossOpponentDTO>>>, Missions)
};

struct DailyBossOpponentStageStateDTO {
    RECORD(DailyBossOpponentStageStateDTO)
    FIELD(int, StageIndex)
    FIELD(int, AttemptsCount)
    FIELD(int, Health)
};
struct DailyBossOpponentDTO {
    RECORD(DailyBossOpponentDTO)
    FIELD(std::string, Id)
    FIELD(Ref<QuickTimer>, ActivityTimer)
    FIELD(Ref<QuickTimer>, VisibilityTimer)
    FIELD(int, ActiveStageIndex)
    FIELD(bool, IsCompleted)
    FIELD(std::vector<DailyBossOpponentStageStateDTO>, StageStates)
};
struct DailyBossStageResultDTO {
    RECORD(DailyBossStageResultDTO)
    FIELD(std::string, BossId)
    FIELD(int, StageIndex)
    FIELD(int, Rating)
};
struct DailyBossProgressDTO {
    RECORD(DailyBossProgressDTO)
    FIELD(std::int64_t, MissionsVersion)
    FIELD(std::vector<Ref<DailyBossOpponentDTO>>, ScheduledBosses)
    FIELD(std::vector<Ref<DailyBossStageResultDTO>>, BossStageResults)
    FIELD((Dictionary<std::string, TimeSpan>), NextBosses)  // by boss id: the time until the boss appears
    FIELD(std::optional<MissionSummaries>, Missions)
};

struct LadderOpponentDTO {
    RECORD(LadderOpponentDTO)
    FIELD(Ref<MissionSummaryDTO>, Mission)
    FIELD(std::string, LadderId)
    FIELD(std::string, Name)
    FIELD(int, Level)
    FIELD(int, BattlesCount)
    FIELD(PlayerRank, RequiredStartRank)
    FIELD(TimeSpan, VisibilityTimeout)
    FIELD(Ref<QuickTimer>, Timer)
};
struct LadderProgressDTO {
    RECORD(LadderProgressDTO)
    FIELD(bool, IsInitialized)
    FIELD(std::int64_t, MissionsVersion)
    FIELD(std::optional<std::vector<Ref<LadderOpponentDTO>>>, Missions)
};

struct VipCampaignMissionDTO {
    RECORD(VipCampaignMissionDTO)
    FIELD(std::string, Id)
    FIELD(bool, IsCompleted)
};
struct VipCampaignStageDTO {
    RECORD(VipCampaignStageDTO)
    FIELD(std::string, Id)
    FIELD(std::vector<Ref<VipCampaignMissionDTO>>, Missions)
    FIELD(PlayerReward, Reward)
    FIELD(bool, IsRewardCollected)
    FIELD(DateTime, CompletedAt)
    FIELD(int, MissionsCount)
};
struct VipCampaignDTO {
    RECORD(VipCampaignDTO)
    FIELD(std::string, Id)
    FIELD(std::vector<Ref<VipCampaignStageDTO>>, Stages)
    FIELD(std::string, BonusVipSubscriptionId)
    FIELD(DateTime, FirstStageCompletedAt)
};
struct VipCampaignMissionsInfoDTO {
    RECORD(VipCampaignMissionsInfoDTO)
    FIELD(MissionSummaries, Missions)
    FIELD(std::int64_t, MissionsVersion)
};
struct VipCampaignProgressDTO {
    RECORD(VipCampaignProgressDTO)
    FIELD(bool, IsInitialized)
    FIELD(std::vector<Ref<VipCampaignDTO>>, VipCampaigns)
    FIELD(Ref<VipCampaignMissionsInfoDTO>, MissionsInfo)
    FIELD(int, Count)
};

struct RaidProgressDTO {
    RECORD(RaidProgressDTO)
    FIELD(std::vector<std::string>, Opponents)
    FIELD(Ref<QuickTimer>, Timer)
};
struct RaidOpponentDTO {
    RECORD(RaidOpponentDTO)
    FIELD(std::string, Id)
    FIELD(std::string, Name)
    FIELD(int, GameRating)
    FIELD(std::vector<Ref<SoldierDTO>>, Soldiers)
    FIELD(PlayerReward, PossibleReward)
    FIELD(TimeSpan, RerollRemainingTime)
    FIELD(bool, IsOnline)
    FIELD(bool, HasShield)
};

}  // namespace kestrova::networking

#pragma once

#include "foundation/game/chest_quality.h"
#include "foundation/game/player_rank.h"
#include "foundation/money.h"
#include "foundation/timers/schedule.h"

namespace kestrova::configuration {

struct CampaignStageConfig {
    RECORD(CampaignStageConfig)
    FIELD(int, StageIndex)
    /// The text key of the campaign's name at this stage. If it is empty, the name in CampaignConfig is used.
    FIELD(std::string, Name)
    FIELD(std::vector<std::string>, Missions)  // in playing order
    FIELD(std::vector<ChestQuality>, Reward)
};

/// A campaign. Some of its missions unlock other features of the game.
struct CampaignConfig {
    RECORD(CampaignConfig)
    FIELD(int, Version)
    FIELD(std::string, Name)
    FIELD(std::string, CampaignId)
    FIELD(std::string, UnlockFarmMissionId)
    FIELD(std::string, UnlockBossMissionId)
    FIELD(std::string, UnlockDailyBossMissionId)
    FIELD(std::string, UnlockRaidMissionId)
    FIELD(std::string, UnlockLadderMissionId)
    FIELD(std::string, UnlockVipCampaignMissionId)
    FIELD(std::string, UnlockChestProvidersMissionId)
    FIELD(std::string, UnlockRerollRecruitsMissionId)
    FIELD(std::string, UnlockHeroRecruitsMissionId)
    FIELD(std::string, UnlockRandomSkillGenerationMissionId)
    FIELD(std::vector<CampaignStageConfig>, StagesConfig)
};

struct BossMissionConfig {
    RECORD(BossMissionConfig)
    FIELD(int, MissionsLimit)
    FIELD(int, MissionLevelRandomMin)
    FIELD(int, MissionLevelRandomMax)
    FIELD(TimeSpan, MissionDuration)
    FIELD(int, WonAttacksFindCondition)
};

struct DailyBossStageConfig {
    RECORD(DailyBossStageConfig)
    FIELD(int, StageIndex)
    FIELD(std::string, MissionId)
};
struct DailyBossOpponentConfig {
    RECORD(DailyBossOpponentConfig)
    FIELD(std::string, BossId)
    FIELD(TimeSpan, Duration)
    FIELD(ScheduleData, Schedule)
    FIELD(std::vector<DailyBossStageConfig>, StagesConfig)
};
struct DailyBossMissionsConfig {
    RECORD(DailyBossMissionsConfig)
    FIELD(int, RequiredRatingForUnlockNextStage)
    FIELD(std::vector<DailyBossOpponentConfig>, OpponentsConfig)
};

ENUM(VipCampaignStageRewardType, Small, Medium, Large1, Large2, Large3, Large4)
struct VipCampaignStagePresentationConfig {
    RECORD(VipCampaignStagePresentationConfig)
    FIELD(std::string, VipCampaignId)
    FIELD(std::string, StageId)
    FIELD(VipCampaignStageRewardType, RewardType)
};

/// The lowest rating of a rank, and the range in which the server looks for opponents.
struct RankConfig {
    RECORD(RankConfig)
    FIELD(PlayerRank, Rank)
    FIELD(std::string, DisplayName)
    FIELD(int, GameRating)
    FIELD(Money, MoneyRewardBase)
    FIELD(int, AttackerGameRatingWin)
    FIELD(int, AttackerGameRatingLost)
    FIELD(int, DefenderGameRatingWin)
    FIELD(int, DefenderGameRatingLost)
    FIELD(int, ContinuousPvPWonBonusLimit)
    FIELD(int, GameRatingRangeBase)
    FIELD(double, GameRatingRangeUp)
    FIELD(double, GameRatingRangeDown)
    FIELD(TimeSpan, RaidOpponentFindInterval)
    FIELD(bool, NeedLimitRaidOpponentFighters)
    FIELD(int, PvELevelLimit)
    FIELD(double, PvELevelRangeUp)
    FIELD(double, PvELevelRangeDown)
};

}  // namespace kestrova::configuration

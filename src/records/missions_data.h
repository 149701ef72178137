#pragma once

#include "foundation/game/mission_type.h"
#include "foundation/game/player_records.h"
#include "records/army_data.h"

#include <algorithm>

namespace kestrova::model {

/// Which mission is meant. Each profile replaces the missions themselves, so this is what everybody keeps.
struct MissionKey {
    BattleType Kind{};
    std::string Id{};  // of the mission, or of its opponent, ladder or daily boss
    int Stage = 0;     // of a daily boss
    bool operator==(const MissionKey&) const = default;
};

/// Which soldiers a mission wants, and which it does not let in.
struct InitMissionCondition {
    std::vector<SoldierClass> RequiredClasses;
    std::vector<SoldierClass> ForbiddenClasses;

    bool HasConditions() const { return !RequiredClasses.empty() || !ForbiddenClasses.empty(); }
    // Of a squad with these classes: what must not be there, and what is not.
    std::vector<SoldierClass> GetForbiddenClasses(const std::vector<SoldierClass>& squad) const;
    std::vector<SoldierClass> GetMissingClasses(const std::vector<SoldierClass>& squad) const;
};

struct MissionEnemySummary {
    AbstractSoldierData Soldier;
    int Count = 0;  // of this kind
};

/// One mission of any kind.
struct MissionSummary {
    std::string Id;
    std::string NameKey;  // of its text in the group "OpponentSelectionScreen"
    int Level = 0;        // shown from 1
    PlayerReward Reward;
    std::vector<MissionEnemySummary> Enemies;
    InitMissionCondition InitCondition;
};
/// The lists of the server keep their places: a mission that is gone leaves a null.
using Missions = std::vector<std::shared_ptr<const MissionSummary>>;

struct CampaignProgressData {
    std::string Name;  // the key of its text
    bool IsCompleted = false;
    std::string MissionId;  // the next one
    int CurrentStage = 0;
    bool IsStageCompleted = false;
};

struct FarmProgressData {
    Ref<QuickTimer> Timer = New<QuickTimer>();  // until there are new missions
};

struct BossProgressData {
    int AttacksWonCounter = 0;  // since the last boss
};

/// A difficulty of a daily boss. What was shot off him stays off.
struct Stage {
    int Index = 0, Attempts = 0, Health = 0;
};
struct DailyBossData {
    std::string Id;
    Ref<QuickTimer> ActivityTimer = New<QuickTimer>();    // he can be attacked
    Ref<QuickTimer> VisibilityTimer = New<QuickTimer>();  // he can be seen
    int ActiveStageIndex = 0;
    bool IsCompleted = false;
    std::vector<Stage> Stages;
};
struct DailyBossStageResult {
    std::string DailyBossOpponentId;
    int StageIndex = 0;
    int Rating = 0;  // up to three stars
};
struct DailyBossProgressData {
    std::vector<DailyBossData> ScheduledDailyBossOpponentsData;
    Dictionary<std::string, TimeSpan> NextDailyBossOpponents;  // until they come
    std::vector<DailyBossStageResult> DailyBossStageResults;
};

struct VipCampaignMissionData {
    std::string Id;
    bool IsCompleted = false;
};
struct VipCampaignStageData {
    std::string Id;
    std::vector<VipCampaignMissionData> Missions;
    PlayerReward Reward;
    bool IsRewardCollected = false;
    DateTime CompletedAt;
    int InitialMissionsCount = 0;  // how many the stage will have when it opens
};
struct VipCampaignData {
    std::string Id;
    std::vector<VipCampaignStageData> Stages;
    std::string BonusVipSubscriptionId;
};
struct VipCampaignProgressData {
    bool IsInitialized = false;
    std::vector<VipCampaignData> VipCampaigns;
    int Count = 0;  // how often the chain has begun anew
};

struct RaidProgressData {
    Ref<QuickTimer> Timer = New<QuickTimer>();  // until there are new opponents
    int OpponentsCount = 0;
};
/// Another player's army that can be raided.
struct RaidOpponentData {
    std::string Id;
    std::string Name;
    int GameRating = 0;
    bool IsAvailable = false;  // neither shielded nor online
    std::vector<AbstractSoldierData> Soldiers;
    PlayerReward PossibleReward;
    SimpleTimer RerollBecomeAvailableCountdown;

    bool CanReroll() const { return RerollBecomeAvailableCountdown.TimeRemaining() <= TimeSpan{}; }
};

/// Who stands where in a ladder, and what the groups of places will get.
struct LadderLeaderboardsData {
    PlayerRank Rank{};
    std::vector<std::pair<int, PlayerReward>> DistributedLadderAwardedGroups;  // by their last places
    std::vector<LadderParticipantStats> Leaderboard;

    int GetAwardedGroupIndex(int position) const;  // -1: nothing for him
};

}  // namespace kestrova::model

#pragma once

#include "foundation/game/mission_type.h"
#include "foundation/game/player_records.h"
#include "records/army_data.h"

#include <algorithm>

namespace kestrova::model {

/// Identifies a mission. Store this key instead of the mission itself: each new profile from the server replaces the
/// missions.
struct MissionKey {
    BattleType Kind{};
    std::string Id{};  // id of the mission, opponent, ladder or daily boss
    int Stage = 0;     // only for daily bosses
    bool operator==(const MissionKey&) const = default;
};

/// The soldier classes that a mission requires and forbids.
struct InitMissionCondition {
    std::vector<SoldierClass> RequiredClasses;
    std::vector<SoldierClass> ForbiddenClasses;

    bool HasConditions() const { return !RequiredClasses.empty() || !ForbiddenClasses.empty(); }
    // The classes of `squad` that are forbidden, and the required classes that it lacks.
    std::vector<SoldierClass> GetForbiddenClasses(const std::vector<SoldierClass>& squad) const;
    std::vector<SoldierClass> GetMissingClasses(const std::vector<SoldierClass>& squad) const;
};

struct MissionEnemySummary {
    AbstractSoldierData Soldier;
    int Count = 0;  // number of such enemies
};

/// One mission of any kind.
struct MissionSummary {
    std::string Id;
    std::string NameKey;  // key in the text group "OpponentSelectionScreen"
    int Level = 0;        // counted from 0, shown from 1
    PlayerReward Reward;
    std::vector<MissionEnemySummary> Enemies;
    InitMissionCondition InitCondition;
};
/// Missions in the server's order. A missing mission is null, so that the other indices stay the same.
using Missions = std::vector<std::shared_ptr<const MissionSummary>>;

struct CampaignProgressData {
    std::string Name;  // key of the name's text
    bool IsCompleted = false;
    std::string MissionId;  // the next mission
    int CurrentStage = 0;
    bool IsStageCompleted = false;
};

struct FarmProgressData {
    Ref<QuickTimer> Timer = New<QuickTimer>();  // runs until new missions come
};

struct BossProgressData {
    int AttacksWonCounter = 0;  // victories since the last boss
};

/// A level of difficulty of a daily boss. The boss is not healed between the player's attempts.
struct Stage {
    int Index = 0, Attempts = 0, Health = 0;
};
struct DailyBossData {
    std::string Id;
    Ref<QuickTimer> ActivityTimer = New<QuickTimer>();    // while it runs, the boss can be attacked
    Ref<QuickTimer> VisibilityTimer = New<QuickTimer>();  // while it runs, the boss is shown
    int ActiveStageIndex = 0;
    bool IsCompleted = false;
    std::vector<Stage> Stages;
};
struct DailyBossStageResult {
    std::string DailyBossOpponentId;
    int StageIndex = 0;
    int Rating = 0;  // 0 to 3 stars
};
struct DailyBossProgressData {
    std::vector<DailyBossData> ScheduledDailyBossOpponentsData;
    Dictionary<std::string, TimeSpan> NextDailyBossOpponents;  // time until each boss comes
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
    int InitialMissionsCount = 0;  // number of missions when the stage opens
};
struct VipCampaignData {
    std::string Id;
    std::vector<VipCampaignStageData> Stages;
    std::string BonusVipSubscriptionId;
};
struct VipCampaignProgressData {
    bool IsInitialized = false;
    std::vector<VipCampaignData> VipCampaigns;
    int Count = 0;  // how often the player has completed all VIP campaigns
};

struct RaidProgressData {
    Ref<QuickTimer> Timer = New<QuickTimer>();  // runs until new opponents come
    int OpponentsCount = 0;
};
/// Another player whose army can be raided.
struct RaidOpponentData {
    std::string Id;
    std::string Name;
    int GameRating = 0;
    bool IsAvailable = false;  // false while he is shielded or online
    std::vector<AbstractSoldierData> Soldiers;
    PlayerReward PossibleReward;
    SimpleTimer RerollBecomeAvailableCountdown;

    bool CanReroll() const { return RerollBecomeAvailableCountdown.TimeRemaining() <= TimeSpan{}; }
};

/// The table of a ladder and the rewards for its groups of places.
struct LadderLeaderboardsData {
    PlayerRank Rank{};
    /// The last place of each group, and the group's reward
    std::vector<std::pair<int, PlayerReward>> DistributedLadderAwardedGroups;
    std::vector<LadderParticipantStats> Leaderboard;

    int GetAwardedGroupIndex(int position) const;  // -1 if this position gets no reward
};

}  // namespace kestrova::model

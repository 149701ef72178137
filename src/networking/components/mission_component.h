#pragma once

#include "records/player_data.h"
#include "networking/refusable_operation.h"

namespace kestrova::networking {

struct DailyBossProgressDTO;
struct FarmProgressDTO;

template <class T>
using RefusableRequest = std::shared_ptr<IRefusableOperation<T>>;
using InitiateRequest = RefusableRequest<model::BattlePreparingState>;

/// What all kinds of missions ask alike: to go on with a battle, and to leave it.
class MissionComponent {
public:
    /// `kind`: how the kind is called in the server's paths.
    MissionComponent(ServerAccess& server, std::string kind) : server_(server), kind_(std::move(kind)) {}

    /// Refused: the server knows of no such battle. Players see that, too.
    RefusableRequest<model::BattleLogReceivedEventArgs> ContinueMission(
        const model::AttackerVictimPairs& defaultTargets);
    Request<model::PlayerProfile> LeaveMission();

protected:
    InitiateRequest Initiate(const RequestPath& path, RefusalRules rules = {},
                             const std::source_location& maker = std::source_location::current());

    ServerAccess& server_;

private:
    std::string kind_;
};

struct CampaignComponent : MissionComponent {
    explicit CampaignComponent(ServerAccess& server) : MissionComponent(server, "campaign") {}
    InitiateRequest InitiateMission();
    Request<model::InventoryData> CollectCampaignStageReward();
};

struct FarmComponent : MissionComponent {
    explicit FarmComponent(ServerAccess& server) : MissionComponent(server, "farm") {}
    InitiateRequest InitiateMission(const std::string& missionId);  // refused: it does not exist
    Request<Ref<FarmProgressDTO>> Synchronize(std::int64_t missionsVersion);
};

struct BossComponent : MissionComponent {
    explicit BossComponent(ServerAccess& server) : MissionComponent(server, "boss") {}
    InitiateRequest InitiateMission(const std::string& missionId);  // refused: it does not exist
};

struct DailyBossComponent : MissionComponent {
    explicit DailyBossComponent(ServerAccess& server) : MissionComponent(server, "dailyBoss") {}
    InitiateRequest InitiateMission(const std::string& dailyBossId, int stageIndex);
    Request<Ref<DailyBossProgressDTO>> Synchronize(std::int64_t missionsVersion);
};

struct LadderComponent : MissionComponent {
    explicit LadderComponent(ServerAccess& server) : MissionComponent(server, "ladder") {}
    InitiateRequest InitiateMission(const std::string& ladderId);
    Request<model::LadderLeaderboardsData> GetLeaderboard(const std::string& ladderId);
};

struct VipCampaignComponent : MissionComponent {
    explicit VipCampaignComponent(ServerAccess& server) : MissionComponent(server, "vipcampaign") {}
    InitiateRequest InitiateMission(const std::string& missionId);
    Request<model::CollectRewardOperationEventArgs> CollectStageReward(const std::string& vipCampaignId,
                                                                       const std::string& stageId);
};

/// Raids on other players.
struct ArenaComponent : MissionComponent {
    explicit ArenaComponent(ServerAccess& server) : MissionComponent(server, "battle") {}
    using Opponents = std::vector<std::shared_ptr<model::RaidOpponentData>>;  // places may be empty
    RefusableRequest<Opponents> GetBattleOpponents();                         // refused: there are none
    RefusableRequest<model::RaidOpponentData> RerollRaidOpponent(const std::string& opponentId);
    /// Refused: he has a shield.
    InitiateRequest InitiateBattle(const std::string& opponentId, BattleLocationName location);
};

/// Past battles between players.
struct BattlesHistoryComponent : MissionComponent {
    explicit BattlesHistoryComponent(ServerAccess& server) : MissionComponent(server, "revenge") {}
    Request<std::vector<BattleReport>> GetBattlesReports();
    InitiateRequest InitiateRevenge(const std::string& battleId);  // refused: a shield
    RefusableRequest<model::RaidOpponentData> GetOpponent(const std::string& opponentId);  // likewise
    Request<std::shared_ptr<model::BattleData>> ReplayBattle(const std::string& battleId);
    Request<model::PlayerResourcesEventArgs> CollectDefenseReward(const std::string& battleId);
};

/// What is done between the waves of a battle.
class IBattlePreparationComponent {
public:
    virtual ~IBattlePreparationComponent() = default;
    virtual Request<EventArgs> HealSoldier(int soldierId) = 0;
    virtual Request<EventArgs> ReanimateSoldier(int soldierId) = 0;
    virtual Request<EventArgs> SetAirStrike(int targetId) = 0;
    virtual Request<EventArgs> ResetAirStrike() = 0;
    virtual Request<EventArgs> RefillAirStrike() = 0;
    virtual Request<EventArgs> RefillHealings() = 0;
    virtual Request<EventArgs> RefillReanimations() = 0;
};

class BattlePreparationComponent : public IBattlePreparationComponent {
public:
    explicit BattlePreparationComponent(ServerAccess& server) : server_(server) {}

    Request<EventArgs> HealSoldier(int soldierId) override;
    Request<EventArgs> ReanimateSoldier(int soldierId) override;
    Request<EventArgs> SetAirStrike(int targetId) override;
    Request<EventArgs> ResetAirStrike() override;
    Request<EventArgs> RefillAirStrike() override;
    Request<EventArgs> RefillHealings() override;
    Request<EventArgs> RefillReanimations() override;

private:
    ServerAccess& server_;
};

}  // namespace kestrova::networking

#pragma once

#include "records/player_data.h"
#include "networking/refusable_operation.h"

namespace kestrova::networking {

struct DailyBossProgressDTO;
struct FarmProgressDTO;

template <class T>
using RefusableRequest = std::shared_ptr<IRefusableOperation<T>>;
using InitiateRequest = RefusableRequest<model::BattlePreparingState>;

/// Creates the requests to continue or leave a battle, which all kinds of missions have. The derived classes create the
/// requests of one kind of mission. The caller sends the requests.
class MissionComponent {
public:
    /// `kind`: the name of this kind of mission in the server's paths.
    MissionComponent(ServerAccess& server, std::string kind) : server_(server), kind_(std::move(kind)) {}

    /// Refused if the server can't continue the battle. The player then also sees a message.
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
    InitiateRequest InitiateMission(const std::string& missionId);  // refused if the mission does not exist
    Request<Ref<FarmProgressDTO>> Synchronize(std::int64_t missionsVersion);
};

struct BossComponent : MissionComponent {
    explicit BossComponent(ServerAccess& server) : MissionComponent(server, "boss") {}
    InitiateRequest InitiateMission(const std::string& missionId);  // refused if the mission does not exist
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

/// Creates the requests about raids on other players.
struct ArenaComponent : MissionComponent {
    explicit ArenaComponent(ServerAccess& server) : MissionComponent(server, "battle") {}
    using Opponents = std::vector<std::shared_ptr<model::RaidOpponentData>>;  // entries may be null
    /// Refused if there are no opponents
    RefusableRequest<Opponents> GetBattleOpponents();
    RefusableRequest<model::RaidOpponentData> RerollRaidOpponent(const std::string& opponentId);
    /// Refused if the opponent has a shield.
    InitiateRequest InitiateBattle(const std::string& opponentId, BattleLocationName location);
};

/// Creates the requests about past battles between players.
struct BattlesHistoryComponent : MissionComponent {
    explicit BattlesHistoryComponent(ServerAccess& server) : MissionComponent(server, "revenge") {}
    Request<std::vector<BattleReport>> GetBattlesReports();
    InitiateRequest InitiateRevenge(const std::string& battleId);  // refused if the opponent has a shield
    /// Refused if the opponent has a shield.
    RefusableRequest<model::RaidOpponentData> GetOpponent(const std::string& opponentId);
    Request<std::shared_ptr<model::BattleData>> ReplayBattle(const std::string& battleId);
    Request<model::PlayerResourcesEventArgs> CollectDefenseReward(const std::string& battleId);
};

/// Creates the requests for the player's actions between two waves of a battle. The caller sends them.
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

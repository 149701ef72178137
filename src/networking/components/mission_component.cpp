#include "networking/components/mission_component.h"

#include "networking/mapping/results_mapping.h"

namespace kestrova::networking {

using enum RequestType;

RefusableRequest<model::BattleLogReceivedEventArgs> MissionComponent::ContinueMission(
    const model::AttackerVictimPairs& defaultTargets) {
    ContinueBattleRequestDTO request;
    for (const auto& [attacker, victim] : defaultTargets)
        request.DefaultTargets.emplace_back(attacker.Id, victim.Id);
    return MakeRefusableOperation<PlayerBattleDTO>(
        server_, POST, "/api/battles/" + kind_ + "/continue",
        [&server = server_](const PlayerBattleDTO& dto) { return ReceiveBattle(server, dto); },
        {.Expected = ApiErrorCode::CannotContinueBattle, .IsExpectedShown = true}, ToJson(request));
}
Request<model::PlayerProfile> MissionComponent::LeaveMission() {
    return MakeProfileOperation(server_, POST, "/api/battles/leave");
}
InitiateRequest MissionComponent::Initiate(const RequestPath& path, RefusalRules rules,
                                           const std::source_location& maker) {
    return MakeRefusableOperation<Ref<BattlePreparingStateDTO>>(
        server_, POST, path,
        [](const Ref<BattlePreparingStateDTO>& dto) {
            Need(dto);
            return ToEntity(dto);
        },
        rules, {}, maker);
}

InitiateRequest CampaignComponent::InitiateMission() { return Initiate("/api/battles/campaign/initiate"); }
Request<model::InventoryData> CampaignComponent::CollectCampaignStageReward() {
    return MakeOperation<InventoryDTO>(server_, PUT, "/api/battles/campaign/stagereward/collect");
}

InitiateRequest FarmComponent::InitiateMission(const std::string& missionId) {
    return Initiate(MakePath("/api/battles/farm/initiate/{0}", missionId),
                    {.Expected = ApiErrorCode::FarmNotFound, .IsFailureToldLast = true});
}
Request<Ref<FarmProgressDTO>> FarmComponent::Synchronize(std::int64_t missionsVersion) {
    return MakeOperation<Ref<FarmProgressDTO>>(server_, PUT,
                                               MakePath("/api/players/farm/synchronize/{0}", missionsVersion),
                                               [](const Ref<FarmProgressDTO>& dto) { return dto; });
}

InitiateRequest BossComponent::InitiateMission(const std::string& missionId) {
    return Initiate(MakePath("/api/battles/boss/initiate/{0}", missionId),
                    {.Expected = ApiErrorCode::BossNotFound, .IsFailureToldLast = true});
}

InitiateRequest DailyBossComponent::InitiateMission(const std::string& dailyBossId, int stageIndex) {
    return Initiate(MakePath("/api/battles/dailyBoss/{0}/stage/{1}/initiate", dailyBossId, stageIndex));
}
Request<Ref<DailyBossProgressDTO>> DailyBossComponent::Synchronize(std::int64_t missionsVersion) {
    return MakeOperation<Ref<DailyBossProgressDTO>>(
        server_, PUT, MakePath("/api/players/dailyBoss/synchronize/{0}", missionsVersion),
        [](const Ref<DailyBossProgressDTO>& dto) { return dto; });
}

InitiateRequest LadderComponent::InitiateMission(const std::string& ladderId) {
    return Initiate(MakePath("/api/battles/ladder/initiate/{0}", ladderId));
}
Request<model::LadderLeaderboardsData> LadderComponent::GetLeaderboard(const std::string& ladderId) {
    return MakeOperation<LadderLeaderboard>(server_, GET, MakePath("/api/leaderboards/ladder/{0}", ladderId));
}

InitiateRequest VipCampaignComponent::InitiateMission(const std::string& missionId) {
    return Initiate(MakePath("/api/battles/vipcampaign/initiate/{0}", missionId));
}
Request<model::CollectRewardOperationEventArgs> VipCampaignComponent::CollectStageReward(
    const std::string& vipCampaignId, const std::string& stageId) {
    return MakeOperation<CollectRewardOperationDTO>(
        server_, PUT, MakePath("/api/battles/vipcampaign/{0}/collect/{1}", vipCampaignId, stageId));
}

static model::RaidOpponentData ToOpponent(const RaidOpponentDTO& dto) { return ToEntity(dto); }
RefusableRequest<ArenaComponent::Opponents> ArenaComponent::GetBattleOpponents() {
    using Dtos = std::vector<Ref<RaidOpponentDTO>>;
    return MakeRefusableOperation<Dtos>(
        server_, GET, "/api/players/opponents",
        [](const Dtos& dtos) {
            Opponents opponents;
            for (const auto& dto : dtos)
                opponents.push_back(dto ? std::make_shared<model::RaidOpponentData>(ToEntity(*dto))
                                        : nullptr);
            return opponents;
        },
        {.Expected = ApiErrorCode::OpponentNotFound});
}
RefusableRequest<model::RaidOpponentData> ArenaComponent::RerollRaidOpponent(const std::string& opponentId) {
    return MakeRefusableOperation<RaidOpponentDTO>(server_, PUT,
                                                   MakePath("/api/players/opponent/reroll/{0}", opponentId),
                                                   ToOpponent, {.Expected = ApiErrorCode::OpponentNotFound});
}
InitiateRequest ArenaComponent::InitiateBattle(const std::string& opponentId, BattleLocationName location) {
    return Initiate(MakePath("/api/battles/battle/initiate/{0}/{1}", opponentId, location),
                    {.Expected = ApiErrorCode::OpponentHasShield});
}

Request<std::vector<BattleReport>> BattlesHistoryComponent::GetBattlesReports() {
    using Reports = std::vector<BattleReport>;
    return MakeOperation<Reports>(server_, GET, "/api/notifications/battleReports",
                                  [](const Reports& reports) { return reports; });
}
InitiateRequest BattlesHistoryComponent::InitiateRevenge(const std::string& battleId) {
    return Initiate(MakePath("/api/battles/revenge/initiate/{0}", battleId),
                    {.Expected = ApiErrorCode::OpponentHasShield});
}
RefusableRequest<model::RaidOpponentData> BattlesHistoryComponent::GetOpponent(
    const std::string& opponentId) {
    return MakeRefusableOperation<RaidOpponentDTO>(server_, GET,
                                                   MakePath("/api/players/opponent/{0}", opponentId),
                                                   ToOpponent, {.Expected = ApiErrorCode::OpponentHasShield});
}
Request<std::shared_ptr<model::BattleData>> BattlesHistoryComponent::ReplayBattle(
    const std::string& battleId) {
    return MakeOperation<PlayerBattleDTO>(server_, GET, MakePath("/api/battles/replay/{0}", battleId),
                                          ToBattleData);
}
Request<model::PlayerResourcesEventArgs> BattlesHistoryComponent::CollectDefenseReward(
    const std::string& battleId) {
    return MakeOperation<PlayerResourcesDTO>(
        server_, PUT, MakePath("/api/battles/defensereward/collect/{0}", battleId), ToTotals);
}

/// Creates a request for an action between two waves, such as healing a soldier. It is not repeated after a login: the
/// login shows the squad without this action, and the player must decide again whether to pay for it.
static Request<EventArgs> MakePreparationRequest(
    ServerAccess& server, const RequestPath& path,
    const std::source_location& maker = std::source_location::current()) {
    return MakeRefusableOperation<RawJson>(
        server, PUT, path, [](const RawJson&) { return EventArgs(); }, {}, {}, maker);
}
Request<EventArgs> BattlePreparationComponent::HealSoldier(int soldierId) {
    return MakePreparationRequest(server_, MakePath("/api/battles/soldier/{0}/heal", soldierId));
}
Request<EventArgs> BattlePreparationComponent::ReanimateSoldier(int soldierId) {
    return MakePreparationRequest(server_, MakePath("/api/battles/soldier/{0}/resurrect", soldierId));
}
Request<EventArgs> BattlePreparationComponent::SetAirStrike(int targetId) {
    return MakePreparationRequest(server_, MakePath("/api/battles/target/{0}/airstrike", targetId));
}
Request<EventArgs> BattlePreparationComponent::ResetAirStrike() {
    return MakePreparationRequest(server_, "/api/battles/airstrike/reset");
}
Request<EventArgs> BattlePreparationComponent::RefillAirStrike() {
    return MakePreparationRequest(server_, "/api/battles/airstrike/refill");
}
Request<EventArgs> BattlePreparationComponent::RefillHealings() {
    return MakePreparationRequest(server_, "/api/battles/healings/refill");
}
Request<EventArgs> BattlePreparationComponent::RefillReanimations() {
    return MakePreparationRequest(server_, "/api/battles/resurrections/refill");
}

}  // namespace kestrova::networking

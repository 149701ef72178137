#include "local_server/balance.h"
#include "local_server/endpoint.h"
#include "local_server/progress.h"

namespace kestrova::local_server {

using namespace networking;

void RenewFarm(Call& call) {
    constexpr TimeSpan interval = TimeSpan::Hours(4);
    FarmProgressDTO& farm = *call.Player.FarmProgress;
    const bool isFirst = farm.MissionsVersion == 0 && IsUnlocked(call, MissionType::Farm);
    if (!isFirst && !IsDue(farm.Timer, call.Now)) return;
    farm.Timer = StartedTimer(interval, call.Now);
    if (!IsUnlocked(call, MissionType::Farm)) return;
    ++farm.MissionsVersion;
    const int turn = SupplyRunsCount * ++call.Profile.SupplyBatches;
    std::vector<std::string> ids;
    for (int number = 0; number < SupplyRunsCount; ++number)
        ids.push_back(Format("FarmMission_{0}_{1}_{2}", farm.MissionsVersion, turn + number,
                             LevelFor(call, DifficultyOf(number, SupplyRunsCount))));
    farm.Missions = SummarizeAll(ids, call.Rules);
}

void EndFarmMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon) {
    // The client removes a won mission from its own copy of the list. A new version would only make it load the list
    // again.
    if (isWon) RemoveMission(*call.Player.FarmProgress->Missions, battle.MissionId);
}

namespace {

Ref<BattlePreparingStateDTO> Start(Call& call, std::string id) {
    for (const Ref<MissionSummaryDTO>& each : *call.Player.FarmProgress->Missions)
        if (each->Id == id) return PrepareMission(call, id, BattleType::FarmMission);
    throw Refusal(ApiErrorCode::FarmNotFound);
}

Ref<FarmProgressDTO> Synchronize(Call& call, std::int64_t version) {
    RenewFarm(call);
    return GetProgressForClient(call, &PlayerDTO::FarmProgress, &MissionVersions::Farm, version);
}

const EndpointTable table = {
    Row("POST", "/api/battles/farm/initiate/{mission}", Start),
    Row("POST", "/api/battles/farm/continue", ContinueBattle<BattleType::FarmMission>),
    Row("PUT", "/api/players/farm/synchronize/{version}", Synchronize),
};

}  // namespace

}  // namespace kestrova::local_server

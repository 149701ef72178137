#include "configuration/document/client_config.h"
#include "local_server/balance.h"
#include "local_server/endpoint.h"
#include "local_server/progress.h"

namespace kestrova::local_server {

using namespace networking;

void RenewBosses(Call& call) {
    BossProgressDTO& bosses = *call.Player.BossProgress;
    std::erase_if(*bosses.Missions, [&](const auto& each) { return each->Timer->IsCompleted(call.Now); });
    const auto& config = *call.Visit.Realm.Document->BossMissionConfig;
    // The first boss comes as soon as bosses are unlocked, the others after some victories.
    const bool isFound =
        call.Profile.BossesFound == 0 || bosses.AttacksWonCounter >= config.WonAttacksFindCondition;
    if (!IsUnlocked(call, MissionType::Boss) || !isFound ||
        int(bosses.Missions->size()) >= config.MissionsLimit)
        return;
    bosses.AttacksWonCounter = 0;
    ++bosses.MissionsVersion;
    // The difficulties 0, 1/3 and 2/3 take turns. The hardest is left out: there may be no other boss that day.
    constexpr int places = 3;
    int& found = call.Profile.BossesFound;
    const int level = LevelFor(call, DifficultyOf(found % places, places + 1));
    const auto idOfNext = [&] {
        return Format("BossMission_{0}_{1}_{2}", bosses.MissionsVersion, ++found, level);
    };
    std::string id = idOfNext();
    while (MissionDesign::Of(id).AfterCampaign && !call.Player.CampaignProgress->IsCompleted) id = idOfNext();
    bosses.Missions->push_back(
        New(BossOpponentDTO{.Mission = Summarize(PlanMission(id, call.Rules), call.Rules),
                            .Timer = StartedTimer(config.MissionDuration, call.Now)}));
}

void EndBossMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon) {
    if (isWon)
        std::erase_if(*call.Player.BossProgress->Missions,
                      [&](const auto& each) { return each->Mission->Id == battle.MissionId; });
}

namespace {

Ref<BattlePreparingStateDTO> Start(Call& call, std::string id) {
    for (const Ref<BossOpponentDTO>& each : *call.Player.BossProgress->Missions)
        if (each->Mission->Id == id) return PrepareMission(call, id, BattleType::BossMission);
    throw Refusal(ApiErrorCode::BossNotFound);
}

const EndpointTable table = {
    Row("POST", "/api/battles/boss/initiate/{mission}", Start),
    Row("POST", "/api/battles/boss/continue", ContinueBattle<BattleType::BossMission>),
};

}  // namespace

}  // namespace kestrova::local_server

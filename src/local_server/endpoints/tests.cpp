#include "configuration/document/soldier_config.h"
#include "foundation/battle/disposition.h"
#include "foundation/collections.h"
#include "local_server/battle/simulation.h"
#include "local_server/endpoint.h"
#include "local_server/soldiers.h"

namespace kestrova::local_server {

using configuration::SoldierProfile;
using configuration::TestBattleConfig;

// Test battles for developers. They need no session, so a public server refuses them.

namespace {

SimulationInfo SimulateTestBattle(const Visit& visit, const TestBattleConfig& config) {
    if (visit.Realm.Options.IsPublic()) throw ArgumentError("This server simulates no test battles.");
    const Ref<BattleInfo> info = New<BattleInfo>();
    const auto place = [&](Camp camp, const std::vector<SoldierProfile>& profiles) {
        SquadInfo::Soldiers soldiers;
        for (const SoldierProfile& each : profiles)
            soldiers.push_back(ToSoldierInfo(*MakeSoldier(each, int(soldiers.size()) + 1, visit.Realm.Rules),
                                             camp, visit.Realm.Rules));
        info->PlaceSquad(SquadInfo::Make(EnumName(camp), camp, 0, 0), soldiers, DefaultDispositionManager());
    };
    place(Camp::Attacker, config.Attackers);
    place(Camp::Defender, config.Defenders);
    const auto seed = std::uint32_t(visit.Now.Ticks);
    WaveResult wave = FightWave(*info, visit.Realm.Rules, seed);
    return {int(seed), info, std::move(wave.Log)};
}

SimulationInfo SimulateRandomBattle(Visit& visit) {
    Random random(std::uint32_t(visit.Now.Ticks));
    const int level = random.Range(1, visit.Realm.Rules.MaxSoldierLevel() + 1);
    const auto squad = [&] {
        std::vector<SoldierProfile> soldiers;
        for (int count = random.Range(1, SquadInfo::SoldiersLimit + 1); count > 0; --count)
            soldiers.push_back(MakeRandomProfile(*SelectRandom(GetPlayerSoldierClasses(), random),
                                                 SoldierGrade::Common, level, 0, random, visit.Realm.Rules));
        return soldiers;
    };
    TestBattleConfig config;
    config.Attackers = squad();
    config.Defenders = squad();
    return SimulateTestBattle(visit, config);
}

SimulationInfo FightTest(Visit& visit, const TestBattleConfig& config) {
    return SimulateTestBattle(visit, config);
}

const EndpointTable table = {
    Row("GET", "/api/tests/battle/random", SimulateRandomBattle),
    Row("POST", "/api/tests/battle/test", FightTest),
};

}  // namespace

}  // namespace kestrova::local_server

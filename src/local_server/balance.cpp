#include "local_server/balance.h"

#include "configuration/document/soldier_config.h"
#include "foundation/battle/disposition.h"
#include "foundation/collections.h"
#include "foundation/rounding.h"
#include "local_server/battle/simulation.h"
#include "local_server/soldiers.h"

#include <cmath>

namespace kestrova::local_server {

MissionPlan PlanOf(int campaignIndex) {
    // Two men at first, and one of them may lie in hospital.
    static constexpr MissionPlan beginners[] = {{1, 1, 0.99}, {2, 1, 0.99}, {2, 1, 0.99},
                                                {1, 1, 0.95}, {1, 1, 0.9},  {3, 1, 0.95},
                                                {4, 1, 0.9},  {4, 3, 0.88}, {5, 4, 0.85}};
    constexpr int first = int(std::size(beginners));
    if (campaignIndex < first) return beginners[campaignIndex];
    // From the second day on one falls each day. Players bring air strikes and doctors, which these squads lack.
    constexpr double share = 0.4;
    return {6, 5 + RoundToInt(6.8 * std::sqrt(campaignIndex - first)), share};
}

/// Somebody with cards as they fell. Beginners have none but their first weapon.
static Ref<SoldierInfo> DrawFighter(int level, int id, Random& random, const GameConfigProvider& rules) {
    const SoldierClass any = *SelectRandom(GetPlayerRegularSoldierClasses(), random);
    const auto soldier = level == 1
                             ? Enlist(DrawProfile(any, SoldierGrade::Common, 1, 0, random, rules), id, rules)
                             : DrawSoldier(any, SoldierGrade::Common, level, id, random, rules);
    return ToSoldierInfo(*soldier, Camp::Attacker, rules);
}

bool Survives(const Ref<SquadInfo>& squad, const std::vector<SquadInfo::Soldiers>& waves, std::uint32_t seed,
              const GameConfigProvider& rules) {
    const DefaultDispositionManager places;
    places.PlaceSquad(*squad);
    return std::ranges::all_of(waves, [&](const SquadInfo::Soldiers& enemies) {
        SquadInfo::Soldiers own;  // others may fight them, too
        for (const Ref<SoldierInfo>& each : enemies) own.push_back(New(*each));
        BattleInfo info;
        info.AddSquad(squad);
        info.PlaceSquad(SquadInfo::Make("", Camp::Defender, 0, 0), own, places);
        return FightWave(info, rules, seed).Winner == Camp::Attacker;
    });
}

double ShareWon(const Mission& mission, const MissionPlan& plan, const GameConfigProvider& rules) {
    std::vector<SquadInfo::Soldiers> waves;
    for (int wave = 0; wave < mission.WavesCount; ++wave) waves.push_back(DrawEnemies(mission, wave, rules));
    constexpr int tries = 200;
    int won = 0;
    for (int number = 0; number < tries; ++number) {
        Random random{std::uint32_t(number)};
        const Ref<SquadInfo> squad = SquadInfo::Make("", Camp::Attacker, 0, 0);
        for (int id = 1; id <= plan.Soldiers; ++id)
            squad->AddSoldier(DrawFighter(plan.Level, id, random, rules));
        won += Survives(squad, waves, std::uint32_t(number), rules);
    }
    return double(won) / tries;
}

double WeighEnemies(Mission mission, const MissionPlan& plan, const GameConfigProvider& rules) {
    constexpr double exactness = 1.02;
    double low = 0.05, high = 20;
    while (high / low > exactness) {
        mission.Health = std::sqrt(low * high);
        (ShareWon(mission, plan, rules) >= plan.Share ? low : high) = mission.Health;
    }
    return low;
}

}  // namespace kestrova::local_server

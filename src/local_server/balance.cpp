#include "local_server/balance.h"

#include "configuration/document/soldier_config.h"
#include "foundation/battle/disposition.h"
#include "foundation/collections.h"
#include "foundation/rounding.h"
#include "local_server/battle/simulation.h"
#include "local_server/battles.h"
#include "local_server/soldiers.h"

#include <cmath>

namespace kestrova::local_server {

MissionPlan PlanOf(int campaignIndex) {
    // Two men at first, and one of them may lie in hospital.
    static constexpr MissionPlan beginners[] = {{1, 1, 0.99}, {2, 1, 0.99}, {1, 1, 0.99},
                                                {1, 1, 0.95}, {1, 1, 0.9},  {3, 1, 0.95},
                                                {4, 1, 0.9},  {4, 3, 0.88}, {5, 4, 0.85}};
    constexpr int first = int(std::size(beginners));
    if (campaignIndex < first) return beginners[campaignIndex];
    // From the second day on one falls each day. Players bring air strikes and doctors, which these squads lack.
    constexpr double share = 0.4;
    return {6, 5 + RoundToInt(8.2 * std::sqrt(campaignIndex - first)), share};
}

/// Somebody with cards as they fell. Beginners have none but their first weapon.
static Ref<SoldierInfo> DrawFighter(int level, int id, Random& random, const GameConfigProvider& rules) {
    const SoldierClass any = *SelectRandom(GetPlayerRegularSoldierClasses(), random);
    const auto soldier = level == 1
                             ? Enlist(DrawProfile(any, SoldierGrade::Common, 1, 0, random, rules), id, rules)
                             : DrawSoldier(any, SoldierGrade::Common, level, id, random, rules);
    return ToSoldierInfo(*soldier, Camp::Attacker, rules);
}

Waves DrawWaves(const Mission& mission, const GameConfigProvider& rules) {
    Waves waves;
    for (int wave = 0; wave < mission.WavesCount; ++wave) waves.push_back(DrawEnemies(mission, wave, rules));
    return waves;
}

/// What players do before a wave: they bring back the dead, heal the weak, and call planes.
static void Help(BattleInfo& info, const AirStrikeInfo& strike) {
    SquadInfo& squad = info.AttackerSquad();
    for (const Ref<SoldierInfo>& each : squad.AllSoldiers) {
        BattleConsumableAction& help = each->IsDead ? squad.ResurrectionAction : squad.HealingAction;
        if (2 * each->Health >= each->MaxHealth || !help.CanConsume()) continue;
        help.Consume();
        each->IsDead = false;
        each->Health = each->MaxHealth;
    }
    if (!squad.AirStrikeAction.CanConsume()) return;
    squad.AirStrikeAction.Consume();
    squad.AirStrike = New(strike);
    squad.AirStrike->Target = info.DefenderSquad().AllSoldiers.back()->Identity;
}

bool Survives(const Ref<SquadInfo>& squad, const Waves& waves, std::uint32_t seed,
              const GameConfigProvider& rules, const AirStrikeInfo& strike) {
    const DefaultDispositionManager places;
    places.PlaceSquad(*squad);
    return std::ranges::all_of(waves, [&](const SquadInfo::Soldiers& enemies) {
        SquadInfo::Soldiers own;  // others may fight them, too
        for (const Ref<SoldierInfo>& each : enemies) own.push_back(New(*each));
        BattleInfo info;
        info.AddSquad(squad);
        info.PlaceSquad(SquadInfo::Make("", Camp::Defender, 0, 0), own, places);
        Help(info, strike);
        return FightWave(info, rules, seed).Winner == Camp::Attacker;
    });
}

double ShareWon(const Mission& mission, const MissionPlan& plan, const GameConfigProvider& rules) {
    const Waves waves = DrawWaves(mission, rules);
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

constexpr int tries = 12, wanted = 8;  // of them a squad should win so many

/// Whether the player's best soldiers, well and rested, win this try.
static bool Beats(const Call& call, const Waves& waves, int number) {
    const Ref<SquadInfo> squad = SquadInfo::Make("", Camp::Attacker, 0, 0, HelpOf(call));
    for (const auto& each : call.BestSquad())
        squad->AddSoldier(ToSoldierInfo(*each, Camp::Attacker, call.Rules));
    return Survives(squad, waves, std::uint32_t(number), call.Rules, StrikeOf(call));
}

int MatchingLevel(const Call& call, const std::function<Waves(int level, int number)>& draw) {
    const auto isBeaten = [&](int level) {
        int won = 0;
        for (int number = 0; number < tries && won < wanted && won + tries - number >= wanted; ++number)
            won += Beats(call, draw(level, number), number);
        return won >= wanted;
    };
    if (call.Player.Army->Soldiers.empty()) return 1;
    const int own = call.SquadLevel();
    int low = std::max(1, own / 2), high = 2 * own + 2;  // good cards beat enemies of far higher levels
    while (low < high) {
        const int middle = (low + high + 1) / 2;
        if (isBeaten(middle)) low = middle;
        else high = middle - 1;
    }
    return low;
}

int MatchingMissionLevel(const Call& call, const std::function<std::string(int level, int number)>& idOf) {
    return MatchingLevel(call, [&](int level, int number) {
        return DrawWaves(PlanMission(idOf(level, number), call.Rules), call.Rules);
    });
}

Mission MatchingMission(const Call& call, const std::function<std::string(int level)>& idOf, int lowest,
                        int highest) {
    const int level = MatchingMissionLevel(call, [&](int tried, int) { return idOf(tried); });
    std::vector<Mission> missions;
    for (int off = lowest; off <= highest; ++off)
        missions.push_back(PlanMission(idOf(std::max(1, level + off)), call.Rules));
    if (call.Player.Army->Soldiers.empty()) return missions.front();
    return *std::ranges::min_element(missions, {}, [&](const Mission& mission) {
        const Waves waves = DrawWaves(mission, call.Rules);
        int won = 0;
        for (int number = 0; number < tries; ++number) won += Beats(call, waves, number);
        return std::abs(won - wanted);
    });
}

}  // namespace kestrova::local_server

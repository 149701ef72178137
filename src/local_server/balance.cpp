#include "local_server/balance.h"

#include "configuration/document/soldier_config.h"
#include "foundation/battle/disposition.h"
#include "foundation/collections.h"
#include "foundation/game/first_day.h"
#include "foundation/rounding.h"
#include "local_server/battle/simulation.h"
#include "local_server/battles.h"
#include "local_server/mission_design.h"
#include "local_server/soldiers.h"

#include <cmath>

namespace kestrova::local_server {

using namespace networking;

MissionPlan PlanOf(const std::string& campaignMission, const GameConfigProvider& rules) {
    // The squads for the first missions: number of soldiers, and their level. A player has only one or two soldiers at
    // first, and one of them may be in hospital. The first three missions need few Victories because the simulated
    // soldier is alone: the player has an air strike in the first mission, and a second soldier after it.
    static constexpr std::pair<int, int> beginners[FirstDayMissions] = {
        {1, 1}, {1, 1}, {1, 1}, {1, 1}, {1, 1}, {3, 1}, {3, 3}, {4, 2}, {5, 4}};
    const MissionDesign& design = MissionDesign::Of(campaignMission);
    const int index = rules.GetMissionIndex(campaignMission);
    if (index < FirstDayMissions) return {beginners[index].first, beginners[index].second, design.Victories};
    // Later squads are as strong as those of players who get there with two visits a day (build/dev/career seldom), and
    // give the right orders.
    const int number = index - FirstDayMissions;
    const int level = RoundToInt(1.4 + 3.5 * std::pow(number, 0.66));
    if (design.TakesDays) return {SquadInfo::SoldiersLimit, level, design.Victories, true, 2 + 0.4 * number};
    // For squads that are a level weaker, so that usual ones mostly win at the first try.
    return {SquadInfo::SoldiersLimit, level - 1, design.Victories, true};
}

/// A random soldier with random cards. At level 1 he has only his first weapon.
static Ref<SoldierInfo> MakeRandomFighter(int level, int id, Random& random,
                                          const GameConfigProvider& rules) {
    const SoldierClass any = *SelectRandom(GetPlayerRegularSoldierClasses(), random);
    const auto soldier =
        level == 1 ? MakeSoldier(MakeRandomProfile(any, SoldierGrade::Common, 1, 0, random, rules), id, rules)
                   : MakeRandomSoldier(any, SoldierGrade::Common, level, id, random, rules);
    return ToSoldierInfo(*soldier, Camp::Attacker, rules);
}

Waves MakeWaves(const Mission& mission, const GameConfigProvider& rules) {
    Waves waves;
    for (int wave = 0; wave < mission.WavesCount; ++wave)
        waves.push_back(MakeWaveEnemies(mission, wave, rules));
    return waves;
}

/// Prepares the attackers for a wave as players do: with resurrections, healings and an air strike, unless it is null.
static void UseConsumables(BattleInfo& info, const AirStrikeInfo* strike) {
    SquadInfo& squad = info.AttackerSquad();
    for (const Ref<SoldierInfo>& each : squad.AllSoldiers) {
        BattleConsumableAction& help = each->IsDead ? squad.ResurrectionAction : squad.HealingAction;
        if (2 * each->Health >= each->MaxHealth || !help.CanConsume()) continue;
        help.Consume();
        each->IsDead = false;
        each->Health = each->MaxHealth;
    }
    if (!strike || !squad.AirStrikeAction.CanConsume()) return;
    squad.AirStrikeAction.Consume();
    squad.AirStrike = New(*strike);
    squad.AirStrike->Target = info.DefenderSquad().AllSoldiers.back()->Identity;
}

void GiveTargets(const Orders& orders, int waveIndex, SquadInfo& squad) {
    squad.ResetDefaultTargets();
    if (orders.Targets.empty()) return;
    const std::vector<SoldierIdentity>& targets = orders.Targets.at(std::size_t(waveIndex));
    if (targets.empty()) return;
    std::size_t next = 0;
    for (const Ref<SoldierInfo>& each : squad.AllSoldiers)
        each->DefaultTarget = targets[next++ % targets.size()];
}

bool WinsAllWaves(const Ref<SquadInfo>& squad, const Waves& waves, std::uint32_t seed,
                  const GameConfigProvider& rules, const AirStrikeInfo& strike, const Orders& orders) {
    const DefaultDispositionManager places;
    places.PlaceSquad(*squad);
    for (int wave = 0; wave < int(waves.size()); ++wave) {
        SquadInfo::Soldiers own;  // copies: the caller may use `waves` again
        for (const Ref<SoldierInfo>& each : waves[std::size_t(wave)]) own.push_back(New(*each));
        BattleInfo info;
        info.AddSquad(squad);
        info.PlaceSquad(SquadInfo::Make("", Camp::Defender, 0, 0), own, places);
        UseConsumables(info, wave < orders.FirstStrike ? nullptr : &strike);
        GiveTargets(orders, wave, *squad);
        if (FightWave(info, rules, seed).Winner != Camp::Attacker) return false;
    }
    return true;
}

Orders WiseOrders(const Mission& mission) {
    const MissionDesign& design = MissionDesign::Of(mission.Id);
    Orders orders{.FirstStrike = design.Rockets - 1};
    for (int wave = 0; wave < mission.WavesCount; ++wave) {
        auto& targets = orders.Targets.emplace_back();
        const std::vector<WaveEnemy> enemies = EnemiesIn(mission, wave);
        const auto first = std::ranges::find_first_of(design.First, enemies, {}, {}, &WaveEnemy::Name);
        for (std::size_t place = 0; place < enemies.size(); ++place)
            if (first != design.First.end() && enemies[place].Name == *first)
                targets.push_back({int(place) + 1, Camp::Defender});
    }
    return orders;
}

double SimulateWinShare(Mission mission, const MissionPlan& plan, const GameConfigProvider& rules) {
    mission.Health /= plan.Weakening;
    const Waves waves = MakeWaves(mission, rules);
    const Orders orders = plan.IsWise ? WiseOrders(mission) : Orders();
    // Aid kits, resurrections and air strikes as players of this level usually have them. Beginners have none.
    const BattleConsumableActionsData help{.HealingsCount = std::clamp((plan.Level - 3) / 2, 0, 5),
                                           .ResurrectionsCount = std::min(plan.Level / 7, 3),
                                           .AirStrikesCount = std::min(plan.Level / 8, 2)};
    const AirStrikeInfo strike{.Target = {}, .Damage = plan.Level * plan.Level, .DamageArea = 1};
    constexpr int tries = 200;
    int won = 0;
    for (int number = 0; number < tries; ++number) {
        Random random{std::uint32_t(number)};
        const Ref<SquadInfo> squad = SquadInfo::Make("", Camp::Attacker, 0, 0, help);
        for (int id = 1; id <= plan.Soldiers; ++id)
            squad->AddSoldier(MakeRandomFighter(plan.Level, id, random, rules));
        won += WinsAllWaves(squad, waves, std::uint32_t(number), rules, strike, orders);
    }
    return double(won) / tries;
}

std::vector<Trial> TrialsOf(const std::string& designName, const GameConfigProvider& rules) {
    const MissionType type = GetMissionTypeById(designName);
    if (type == MissionType::Campaign) return {{PlanMission(designName, rules), PlanOf(designName, rules)}};
    constexpr int low = 12, high = 20;  // the enemies' levels
    // The levels of squads that meet these enemies, weaker ones where there are few enemies.
    static const Dictionary<MissionType, std::pair<int, int>> squads = {{MissionType::Farm, {9, 18}},
                                                                        {MissionType::Boss, {6, 17}},
                                                                        {MissionType::DailyBoss, {8, 18}},
                                                                        {MissionType::Ladder, {11, 19}},
                                                                        {MissionType::VipCampaign, {5, 15}}};
    const auto plan = [&](int level, int squad) -> Trial {
        return {PlanAt(designName, level, rules),
                {SquadInfo::SoldiersLimit, squad, MissionDesign::Of(designName).Victories, true}};
    };
    return {plan(low, squads.At(type).first), plan(high, squads.At(type).second)};
}

double SimulateWinShare(const std::vector<Trial>& trials, const GameConfigProvider& rules) {
    double sum = 0;
    for (const Trial& each : trials) sum += SimulateWinShare(each.Mission, each.Plan, rules);
    return sum / double(trials.size());
}

FoundHealth FindEnemyHealth(const std::string& designName, const GameConfigProvider& rules) {
    constexpr double exactness = 1.02;
    const std::vector<Trial> trials = TrialsOf(designName, rules);
    const MissionPlan& plan = trials.front().Plan;
    const auto tryHealth = [&](double health) -> FoundHealth {
        std::vector<Trial> changed = trials;
        for (Trial& each : changed) each.Mission.Health *= health / WeighedMission::Of(designName).Health;
        return {health, SimulateWinShare(changed, rules)};
    };
    FoundHealth low = tryHealth(0.05 * plan.Weakening), high = tryHealth(20 * plan.Weakening);
    while (high.Health / low.Health > exactness) {
        const FoundHealth middle = tryHealth(std::sqrt(low.Health * high.Health));
        (middle.Share >= plan.Share ? low : high) = middle;
    }
    // The share may fall by a tenth at once, for instance where one rocket no longer kills.
    return low.Share - plan.Share < plan.Share - high.Share ? low : high;
}

int RatingAt(double place, int playerRating, const GameConfigProvider& rules) {
    const auto& rank = rules.GetRankConfig(rules.GetPlayerRank(playerRating));
    const double lowest =
        std::max(0.0, playerRating * (1 - rank.GameRatingRangeDown) - rank.GameRatingRangeBase);
    const double highest = playerRating * (1 + rank.GameRatingRangeUp) + rank.GameRatingRangeBase;
    return RoundToInt(std::lerp(lowest, highest, place));
}

int LevelAt(int rating, const GameConfigProvider& rules) {
    const auto rank = rules.GetPlayerRankData(rules.GetPlayerRank(rating));
    const auto limitOf = [&](PlayerRank each) { return double(rules.GetRankConfig(each).PvELevelLimit); };
    const double first = rank.Rank == PlayerRank::Private ? 1 : limitOf(PlayerRank(int(rank.Rank) - 1));
    const double share =
        double(rating - rank.GameRatingMin) / double(1 + rank.GameRatingMax - rank.GameRatingMin);
    return RoundToInt(std::lerp(first, limitOf(rank.Rank), std::min(share, 1.0)));
}

int LevelFor(const Call& call, double place) {
    const int level = LevelAt(RatingAt(place, call.Player.GameRating, call.Rules), call.Rules);
    return place > 0 ? level : std::min(level, call.BestLevel());
}

/// How many times weaker a campaign mission's enemies are `hours` after it has opened. Usual squads win within the first
/// 60 hours. After that the enemies weaken on, so that weak squads win, too.
static double WeakeningAfter(int hours, const MissionPlan& plan) {
    constexpr double period = 60, reserve = 0.5, byTheHour = 0.5, most = 100;
    const double usual = std::lerp(1, plan.Weakening + reserve, std::min(hours / period, 1.0));
    return std::min(usual + byTheHour * plan.Weakening * std::max(hours - period, 0.0), most);
}

/// The player's current campaign mission. Its enemies get weaker every hour, fought or not.
static Mission PlanCampaign(const ServerProfile& profile, const GameConfigProvider& rules) {
    Mission mission = PlanMission(profile.Player->CampaignProgress->MissionId, rules);
    const int hours = int((profile.SettledAt - profile.MissionOpenedAt).TotalHours());
    mission.Health /= WeakeningAfter(hours, PlanOf(mission.Id, rules));
    return mission;
}

Mission PlanFor(const ServerProfile& profile, const std::string& id, const GameConfigProvider& rules) {
    const PlayerDTO& player = *profile.Player;
    if (id == player.CampaignProgress->MissionId) return PlanCampaign(profile, rules);
    for (const Ref<LadderOpponentDTO>& each : *player.LadderProgress->Missions)
        if (each->LadderId == id) return PlanMission(each->Mission->Id, rules);
    for (const Ref<DailyBossOpponentDTO>& boss : player.DailyBossProgress->ScheduledBosses)
        for (std::size_t stage = 0; stage < boss->StageStates.size(); ++stage) {
            if (rules.GetDailyBossMissionId(boss->Id, int(stage)) != id) continue;
            const double place = DifficultyOf(int(stage), int(boss->StageStates.size()));
            const int rating = RatingAt(place, profile.DailyBossRating, rules);
            Mission mission = PlanDailyBoss(id, LevelAt(rating, rules), rules);
            mission.LeaderHealth = boss->StageStates[stage].Health;
            mission.WasWonBefore = std::ranges::any_of(
                player.DailyBossProgress->BossStageResults, [&](const Ref<DailyBossStageResultDTO>& each) {
                    return each->BossId == boss->Id && each->StageIndex == int(stage);
                });
            return mission;
        }
    return PlanMission(id, rules);
}

}  // namespace kestrova::local_server

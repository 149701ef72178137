#include "local_server/missions.h"

#include "configuration/document/client_config.h"
#include "foundation/assets.h"
#include "foundation/collections.h"
#include "foundation/game/first_day.h"
#include "foundation/game/reward_utils.h"
#include "foundation/json/json.h"
#include "foundation/rounding.h"
#include "local_server/call.h"
#include "local_server/campaign.h"
#include "local_server/soldiers.h"

#include <charconv>
#include <cmath>

namespace kestrova::local_server {

using namespace networking;
using enum SoldierClass;

namespace {

struct Kind {
    MissionType Type;
    BattleLocationName Place;
    int WavesCount;
    int EnemiesCount;  // in a wave at a low level
    double Health;     // multiplies the enemies' health
    double Reward;     // multiplies the reward; 1 in the campaign
    int Gold;
    int NamesCount;  // names shared by these missions; 0: each has its own
    std::vector<SoldierClass> Enemies;
    std::vector<SoldierClass> Leaders = {};  // one of them is the last enemy of the last wave
    // Added to Health with each level after the 12th. Otherwise strong armies would never lose.
    double Growth = 0;
};

/// How the enemies and places of these missions are drawn by lot. Those of the campaign are designed, see campaign.h.
const Kind& KindOf(const std::string& missionId) {
    using enum BattleLocationName;
    static const std::vector<SoldierClass> desert = {EnemyTrooper, EnemyCommando, EnemyManiac, EnemyNinja,
                                                     EnemyFlameman};
    static const std::vector<SoldierClass> jungle = {
        EnemyTrooperJungle, EnemyCommandoJungle, EnemyManiacJungle, EnemyNinjaJungle, EnemyFlamemanJungle};
    static const std::vector<Kind> kinds = {
        {.Type = MissionType::Campaign, .Health = 1, .Reward = 1},
        {MissionType::Farm, MultiwaveDesert, 1, 4, 1.25, 0.6, 0, 8, desert, {}, 0.045},
        {MissionType::Boss, MultiwaveDesert, 2, 2, 0.5, 2, 5, 4, desert, {BossMain, BossTinhead}},
        {MissionType::DailyBoss, MultiwaveDesert, 1, 2, 1.5, 1.5, 3, 0, {EnemyDailyMob}},
        {MissionType::Ladder, MultiwaveHelicarrier, 2, 4, 1.5, 0.56, 0, 1, desert},
        {MissionType::VipCampaign, MultiwaveJungle, 2, 2, 0.45, 1.5, 1, 6, jungle, {BossTinheadJungle}, 0.02},
    };
    return *std::ranges::find(kinds, GetMissionTypeById(missionId), &Kind::Type);
}

int LastNumber(std::string_view id) {
    int number = 1;
    const std::size_t start = id.rfind('_') + 1;
    std::from_chars(id.data() + start, id.data() + id.size(), number);
    return std::max(1, number);
}

/// The mission's value for Mission::Health. For the campaign, the values are in a file that the command "career
/// campaign" writes (players/career).
double HealthOf(const std::string& missionId) {
    static const auto campaign =
        FromJson<Dictionary<std::string, double>>(Assets::Read("configuration/CampaignHealth.json"));
    const double* health = campaign.Find(missionId);
    return health ? *health : KindOf(missionId).Health;
}

/// The number of enemies for the mission's level, as a fraction. CountEnemies rounds it down, and PickEnemies gives
/// the enemies more health instead. Otherwise a level with one more enemy would be far harder than the level
/// before.
double FractionalEnemyCount(const Mission& mission) {
    constexpr double levelsForOneMore = 12;
    const double forBeginners = 0.5 + mission.Level / 2.0;  // their armies start with two soldiers
    return std::min({KindOf(mission.Id).EnemiesCount + mission.Level / levelsForOneMore, forBeginners,
                     double(SquadInfo::SoldiersLimit)});
}

int CountEnemies(const Mission& mission, int waveIndex) {
    if (mission.Type == MissionType::Campaign)
        return int(CampaignMission::Of(mission.Id).Waves.at(std::size_t(waveIndex)).size());
    return int(FractionalEnemyCount(mission));
}

/// The boss's name in the id of a daily boss's mission, such as "DailyBossMission_BossDailyGoody_1".
std::string BossNameIn(const std::string& missionId) {
    const std::size_t start = missionId.find('_') + 1;
    return missionId.substr(start, missionId.rfind('_') - start);
}

std::vector<SoldierClass> LeadersOf(const Mission& mission) {
    if (mission.Type != MissionType::DailyBoss) return KindOf(mission.Id).Leaders;
    return {FindEnum<SoldierClass>(BossNameIn(mission.Id)).value_or(BossDailyGoody)};
}

/// Missions are made in batches, which the map shows together. "FarmMission_7_2_15" has place 2, counted from 0, in the
/// batch "FarmMission_7_".
struct BatchPlace {
    std::string Batch;
    std::uint32_t Place = 0;
};
BatchPlace PlaceInBatch(const std::string& missionId) {
    const std::size_t level = missionId.rfind('_'), number = missionId.rfind('_', level - 1) + 1;
    BatchPlace found{.Batch = missionId.substr(0, number)};
    std::from_chars(missionId.data() + number, missionId.data() + level, found.Place);
    return found;
}

std::string NameKeyOf(const Mission& mission) {
    if (mission.Type == MissionType::DailyBoss) return BossNameIn(mission.Id);
    const auto names = std::uint32_t(KindOf(mission.Id).NamesCount);
    if (names == 0) return mission.Id;
    const auto [batch, place] = PlaceInBatch(mission.Id);
    return Format("{0}Mission{1}", mission.Type, 1 + (HashText(batch) + place) % names);
}

/// The health points to add to an enemy, so that his health is multiplied by `factor`. Briefing, battle and playback all
/// calculate health from these points.
int HealthPointsFor(double factor, const GameConfigProvider& rules) {
    const double growth = 1 + rules.GameConfig().HealthFactor * 0.01;  // of the health, by each health point
    return RoundToInt(std::log(factor) / std::log(growth));
}

std::vector<Ref<SoldierDTO>> PickEnemies(const Mission& mission, int waveIndex,
                                         const GameConfigProvider& rules) {
    Random random(HashText(Format("{0}/{1}", mission.Id, waveIndex)));
    std::vector<Ref<SoldierDTO>> enemies;
    if (mission.Type == MissionType::Campaign) {
        for (const auto& [name, enemy, health] : EnemiesOf(CampaignMission::Of(mission.Id), waveIndex)) {
            enemies.push_back(MakeEnemy(enemy, mission.Level, int(enemies.size()) + 1, random, rules));
            enemies.back()->HealthPoints += HealthPointsFor(mission.Health * health, rules);
        }
        return enemies;
    }
    const Kind& kind = KindOf(mission.Id);
    const std::vector<SoldierClass> leaders = LeadersOf(mission);
    const int count = CountEnemies(mission, waveIndex);
    // The strength of a squad grows with the square of its size.
    const double missing = FractionalEnemyCount(mission) / count;
    for (int id = 1; id <= count; ++id) {
        const bool leads = id == count && waveIndex == mission.WavesCount - 1 && !leaders.empty();
        const SoldierClass drawn = *SelectRandom(leads ? leaders : kind.Enemies, random);
        enemies.push_back(MakeRandomSoldier(drawn, SoldierGrade::Common, mission.Level, id, random, rules));
        enemies.back()->HealthPoints += HealthPointsFor(mission.Health * missing * missing, rules);
    }
    return enemies;
}

SkillData PickCard(const Mission& mission, Random& random, const GameConfigProvider& rules) {
    std::vector<SkillName> cards;
    for (const SoldierClass each : rules.RecruitingFieldConfig().DefaultClasses)
        for (const auto& card : rules.GetSoldierClassConfig(each).AvailableSkills)
            if (card.Grade <= SkillGrade::Uncommon && card.DropWeight > 0) cards.push_back(card.Skill);
    const int level = std::clamp(1 + mission.Level / 3, 1, rules.MaxLevel());
    return MakeCard(SelectRandom(cards, random).value_or(SkillName::Hardy), level, rules);
}

/// Sets the enemies' level. Above the highest level of soldiers, they get more health instead.
void SetLevel(Mission& mission, int level, const GameConfigProvider& rules) {
    constexpr double healthOfLevel = 1.07;
    const int last = rules.MaxSoldierLevel();
    mission.Level = std::clamp(level, 1, last);
    mission.Health *= std::pow(healthOfLevel, std::max(0, level - last));
}

}  // namespace

std::vector<std::string> CampaignMissionIds(const GameConfigProvider& rules) {
    std::vector<std::string> ids;
    for (const auto& stage : rules.CampaignsConfig().at(0).StagesConfig)
        ids.insert(ids.end(), stage.Missions.begin(), stage.Missions.end());
    return ids;
}

Mission PlanMission(const std::string& id, const GameConfigProvider& rules) {
    constexpr int landscapes = 3;
    Mission mission{
        .Id = id, .Type = GetMissionTypeById(id), .Level = 1, .WavesCount = 1, .Health = HealthOf(id)};
    const Kind& kind = KindOf(mission.Id);
    mission.NameKey = NameKeyOf(mission);
    SetLevel(mission, LastNumber(id), rules);
    constexpr int lastForBeginners = 12;
    mission.Health *= 1 + kind.Growth * std::max(0, mission.Level - lastForBeginners);
    int landscape = 1 + int(HashText(id) % landscapes);
    mission.WavesCount = kind.WavesCount;
    mission.Place.LocationName = kind.Place;
    if (mission.Type == MissionType::Campaign) {
        const CampaignMission& design = CampaignMission::Of(id);
        landscape = design.Landscape;
        mission.WavesCount = int(design.Waves.size());
        mission.Place.LocationName = design.Place;
    }
    for (int wave = 0; wave < mission.WavesCount; ++wave)
        mission.Place.Segments.push_back(1 + (landscape - 1 + wave) % landscapes);
    return mission;
}

Mission PlanDailyBoss(const std::string& id, int level, const GameConfigProvider& rules) {
    Mission mission = PlanMission(id, rules);
    SetLevel(mission, level, rules);
    return mission;
}

PlayerReward RewardOf(const Mission& mission, const GameConfigProvider& rules) {
    const Kind& kind = KindOf(mission.Id);
    constexpr double shareOfRepetitions = 0.2;
    const double size = kind.Reward * (mission.WasWonBefore ? shareOfRepetitions : 1);
    const auto amount = [&](double base, double perLevel) {
        return int(size * (base + perLevel * mission.Level));
    };
    PlayerReward reward;
    reward.Money.Virtual = amount(250, 50);
    reward.SkillPoints = amount(8, 0.5);
    reward.SoldierXP = amount(30, 20);
    if (mission.WasWonBefore) return reward;
    reward.Money.Real = kind.Gold;
    Random random(HashText(mission.Id + "/card"));
    constexpr int cardChance = 40;
    if (random.CheckChanceInPercents(cardChance)) reward.Skills.push_back({PickCard(mission, random, rules)});
    if (rules.GetMissionIndex(mission.Id) == FirstDayMissions)  // for players who return after the first day
        for (const auto& each : rules.GetVipSubscriptionConfigs())
            if (each.Duration == TimeSpan::Days(3)) reward.VipSubscriptionId = each.Id;
    return reward;
}

/// In each batch of supply runs, one mission requires a sniper and one forbids him. Only from `firstLevel` on, when
/// players have enough soldiers to choose from.
InitMissionConditionDTO ConditionOf(const Mission& mission) {
    constexpr int firstLevel = 12;
    constexpr std::uint32_t withSniper = 2, withoutSniper = 4;
    if (mission.Type != MissionType::Farm || mission.Level < firstLevel) return {};
    switch (PlaceInBatch(mission.Id).Place) {
        case withSniper: return {.RequiredClasses = {Sniper}};
        case withoutSniper: return {.ForbiddenClasses = {Sniper}};
        default: return {};
    }
}

/// The index of the enemy's clothes in SoldierLooks.json.
static int OutfitOf(const AbstractSoldierDTO& enemy) { return int(enemy.Genome.BodyColorOffset); }

Ref<MissionSummaryDTO> Summarize(const Mission& mission, const GameConfigProvider& rules) {
    const Ref<MissionSummaryDTO> summary = New<MissionSummaryDTO>();
    summary->Id = mission.Id;
    summary->Name = mission.NameKey;
    // The client compares this level with the squad's, which depends on the number of trainings. So the mission's level
    // is converted to trainings.
    constexpr double trainingsForLevel = 0.6;
    summary->Level = RoundToInt(trainingsForLevel * mission.Level);
    summary->Reward = RewardOf(mission, rules);
    summary->InitCondition = New(ConditionOf(mission));
    for (int wave = 0; wave < mission.WavesCount; ++wave)
        for (const Ref<SoldierDTO>& each : PickEnemies(mission, wave, rules)) {
            const auto same =
                std::ranges::find_if(summary->Enemies, [&](const MissionEnemySummaryDTO& other) {
                    return other.Enemy->Class == each->Class && OutfitOf(*other.Enemy) == OutfitOf(*each);
                });
            if (same != summary->Enemies.end()) ++same->Count;
            else summary->Enemies.push_back({.Count = 1, .Enemy = New(AbstractSoldierDTO(*each))});
        }
    // The briefing shows the first ones in the middle, and has no room for the last ones. A boss comes first, then those
    // whom a wise player attacks first.
    std::vector<CampaignEnemy> targets;
    if (mission.Type == MissionType::Campaign) targets = FirstTargetsOf(CampaignMission::Of(mission.Id));
    std::ranges::stable_sort(summary->Enemies, {}, [&](const MissionEnemySummaryDTO& each) {
        const auto target = std::ranges::find_if(targets, [&](const CampaignEnemy& enemy) {
            return enemy.Class == each.Enemy->Class && enemy.Outfit == OutfitOf(*each.Enemy);
        });
        return std::pair(!IsEnemyBossSoldier(each.Enemy->Class), target - targets.begin());
    });
    return summary;
}

MissionSummaries SummarizeAll(const std::vector<std::string>& ids, const GameConfigProvider& rules) {
    MissionSummaries all;
    for (const std::string& id : ids) all.push_back(Summarize(PlanMission(id, rules), rules));
    return all;
}

SquadInfo::Soldiers MakeWaveEnemies(const Mission& mission, int waveIndex, const GameConfigProvider& rules) {
    int all = 0, beforeLast = 0, place = 0;  // enemies in all waves, before the last one, and before this one
    for (int wave = 0; wave < mission.WavesCount; ++wave) {
        beforeLast = all;
        if (wave == waveIndex) place = all;
        all += CountEnemies(mission, wave);
    }
    // If the last of two waves has a leader, it carries seven eighths of the reward. Otherwise players would earn most
    // by fighting only first waves of bosses.
    const int lastWeight = LeadersOf(mission).empty() ? 1 : 7;
    const auto weightOf = [&](int firstEnemies) {
        return firstEnemies + (lastWeight - 1) * std::max(0, firstEnemies - beforeLast);
    };
    const auto share = [&](int amount) {  // for the enemy at `place`; all shares add up to `amount`
        return amount * weightOf(place + 1) / weightOf(all) - amount * weightOf(place) / weightOf(all);
    };
    const PlayerReward reward = RewardOf(mission, rules);
    SquadInfo::Soldiers enemies;
    for (const Ref<SoldierDTO>& each : PickEnemies(mission, waveIndex, rules)) {
        const Ref<SoldierInfo> enemy = ToSoldierInfo(*each, Camp::Defender, rules);
        enemy->MoneyBonus.Virtual = share(reward.Money.Virtual);
        enemy->SkillPointsBonus = share(reward.SkillPoints);
        enemy->SoldierXPBonus = share(reward.SoldierXP);
        // Gold and cards only at the end: a player could leave earlier and repeat the mission
        if (++place == all) {
            enemy->MoneyBonus.Real = reward.Money.Real;
            for (const std::vector<SkillData>& card : reward.Skills)
                enemy->SkillRewards.push_back(card.front());
            if (mission.LeaderHealth > 0) enemy->Health = std::min(enemy->Health, mission.LeaderHealth);
        }
        enemies.push_back(enemy);
    }
    return enemies;
}

PlayerReward LootOf(const SquadInfo& squad) {
    PlayerReward loot;
    loot.Money = squad.MoneyBonus();
    loot.SkillPoints = squad.SkillPointsBonus();
    loot.SoldierXP = squad.SoldierXPBonus();
    for (const SkillData& each : squad.SkillRewards()) loot.Skills.push_back({each});
    return loot;
}

PlayerReward Sum(const PlayerReward& a, const PlayerReward& b) {
    PlayerReward sum = a;
    AddReward(sum, b);
    auto& bonuses = sum.Metadata.RewardBonuses;
    bonuses.insert(bonuses.end(), b.Metadata.RewardBonuses.begin(), b.Metadata.RewardBonuses.end());
    return sum;
}

}  // namespace kestrova::local_server

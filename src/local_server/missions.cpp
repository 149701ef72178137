#include "local_server/missions.h"

#include "configuration/authored_file.h"
#include "configuration/document/client_config.h"
#include "foundation/collections.h"
#include "foundation/errors.h"
#include "foundation/game/first_day.h"
#include "foundation/game/landscapes.h"
#include "foundation/game/reward_utils.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/json/register_record.h"
#include "foundation/rounding.h"
#include "local_server/call.h"
#include "local_server/soldiers.h"

#include <charconv>
#include <cmath>

namespace kestrova::local_server {

using namespace networking;

REGISTER_RECORD(WeighedMission)

namespace {

/// What all missions of a type have in common. See MissionDesign for their enemies.
struct Kind {
    MissionType Type;
    double Reward;  // multiplies the reward; 1 in the campaign
    int Gold = 0;
    int EnemiesCount = 0;  // in a wave at a low level; in the campaign the design decides
    // Added to the enemies' health with each level after the 12th. Otherwise strong armies would never lose.
    double Growth = 0;
};

const Kind& KindOf(const std::string& missionId) {
    static constexpr Kind kinds[] = {
        {MissionType::Campaign, 1},
        {MissionType::Farm, 0.6, 0, 4, 0.045},
        {MissionType::Boss, 2, 5, 2, 0.03},
        {MissionType::DailyBoss, 1.5, 3, 2},
        {MissionType::Ladder, 0.56, 0, 4, 0.03},
        {MissionType::VipCampaign, 1.5, 1, 2, 0.07},
    };
    return *std::ranges::find(kinds, GetMissionTypeById(missionId), &Kind::Type);
}

int LastNumber(std::string_view id) {
    int number = 1;
    const std::size_t start = id.rfind('_') + 1;
    std::from_chars(id.data() + start, id.data() + id.size(), number);
    return std::max(1, number);
}

/// The number of enemies for the mission's level, as a fraction. EnemiesIn rounds it down, and gives the enemies more
/// health instead. Otherwise a level with one more enemy would be far harder than the level before.
double FractionalEnemyCount(const Mission& mission) {
    constexpr double levelsForOneMore = 12;
    // The player's army starts with two soldiers, and has only four when it meets enemies of level 4.
    const double forBeginners = mission.Level / 2.0 + (mission.Level < 4 ? 0.5 : 0);
    return std::min({KindOf(mission.Id).EnemiesCount + mission.Level / levelsForOneMore, forBeginners,
                     double(SquadInfo::SoldiersLimit)});
}

/// The boss's name in the id of a daily boss's mission, such as "DailyBossMission_BossDailyGoody_1".
std::string BossNameIn(const std::string& missionId) {
    const std::size_t start = missionId.find('_') + 1;
    return missionId.substr(start, missionId.rfind('_') - start);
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
    for (const auto& [name, enemy, health] : EnemiesIn(mission, waveIndex)) {
        enemies.push_back(MakeEnemy(enemy, mission.Level, int(enemies.size()) + 1, random, rules));
        int& points = enemies.back()->HealthPoints;
        points += HealthPointsFor(mission.Health * health, rules);
        // Rounded to no health at all, he would lie dead and unseen on the battlefield.
        points = std::max(points, HealthPointsFor(1.0 / rules.GameConfig().HealthBaseValue, rules));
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

WeighedMission WeighedMission::Of(const std::string& designName) {
    static const auto rows =
        configuration::ReadAuthored<Dictionary<std::string, WeighedMission>>("MissionsHealth");
    const WeighedMission* const row = rows.Find(designName);
    return row ? *row : WeighedMission();
}

std::vector<WaveEnemy> EnemiesIn(const Mission& mission, int waveIndex) {
    constexpr int firstWithAbilities = 8;  // level
    const std::vector<WaveEnemy> design = EnemiesOf(MissionDesign::Of(mission.Id), waveIndex);
    if (mission.Type == MissionType::Campaign) return design;
    const double wanted = FractionalEnemyCount(mission);
    const std::size_t count = std::size_t(wanted), middle = design.size() - 2;
    std::vector<WaveEnemy> enemies;
    for (std::size_t place = 0; place < count; ++place) {
        enemies.push_back(place + 1 == count ? design.back()
                          : place == 0       ? design.front()
                                             : design.at(1 + (place - 1) % middle));
        WaveEnemy& enemy = enemies.back();
        // The strength of a squad grows with the square of its size.
        enemy.Health *= std::pow(wanted / double(count), 2);
        std::vector<SkillName>& cards = enemy.Enemy.Cards;
        cards.resize(std::min(cards.size(), std::size_t(mission.Level < firstWithAbilities ? 1 : 2)));
    }
    return enemies;
}

Mission PlanMission(const std::string& id, const GameConfigProvider& rules) {
    const MissionDesign& design = MissionDesign::Of(id);
    Mission mission{.Id = id,
                    .NameKey = DesignNameOf(id),
                    .Type = GetMissionTypeById(id),
                    .Level = 1,
                    .WavesCount = int(design.Waves.size()),
                    .Health = WeighedMission::Of(DesignNameOf(id)).Health,
                    .Place = {.LocationName = design.Place}};
    if (mission.Type == MissionType::DailyBoss) mission.NameKey = BossNameIn(id);
    SetLevel(mission, LastNumber(id), rules);
    constexpr int lastForBeginners = 12;
    mission.Health *= 1 + KindOf(id).Growth * std::max(0, mission.Level - lastForBeginners);
    // With this step, the landscape and the light change from turn to turn.
    constexpr int step = 4;
    const int first =
        design.Landscape > 0 ? design.Landscape - 1 : step * TurnOf(id) % (LandscapesCount * LightsCount);
    const int light = first / LandscapesCount;
    for (int wave = 0; wave < mission.WavesCount; ++wave)
        mission.Place.Segments.push_back(1 + LandscapesCount * light + (first + wave) % LandscapesCount);
    return mission;
}

Mission PlanDailyBoss(const std::string& id, int level, const GameConfigProvider& rules) {
    Mission mission = PlanMission(id, rules);
    SetLevel(mission, level, rules);
    return mission;
}

Mission PlanAt(const std::string& designName, int level, const GameConfigProvider& rules) {
    const MissionType type = GetMissionTypeById(designName);
    if (type == MissionType::DailyBoss) return PlanDailyBoss(designName, level, rules);
    const int turn = std::stoi(designName.substr(designName.find_first_of("0123456789"))) - 1;
    return PlanMission(Format("{0}Mission_0_{1}_{2}", type, turn, level), rules);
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
    constexpr int withSniper = 2, withoutSniper = 4;
    if (mission.Type != MissionType::Farm || mission.Level < firstLevel) return {};
    switch (TurnOf(mission.Id) % SupplyRunsCount) {
        case withSniper: return {.RequiredClasses = {SoldierClass::Sniper}};
        case withoutSniper: return {.ForbiddenClasses = {SoldierClass::Sniper}};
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
    const std::vector<EnemyDesign> targets = FirstTargetsOf(MissionDesign::Of(mission.Id));
    std::ranges::stable_sort(summary->Enemies, {}, [&](const MissionEnemySummaryDTO& each) {
        const auto target = std::ranges::find_if(targets, [&](const EnemyDesign& enemy) {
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
        all += int(EnemiesIn(mission, wave).size());
    }
    // If the mission pays gold, the last of two waves carries seven eighths of the reward. Otherwise players would earn
    // most by fighting only first waves of bosses.
    const int lastWeight = KindOf(mission.Id).Gold > 0 ? 7 : 1;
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

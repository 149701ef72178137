#include "local_server/briefings.h"

#include "foundation/json/json.h"
#include "local_server/balance.h"
#include "local_server/battles.h"
#include "local_server/progress.h"
#include "local_server/soldiers.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

using Group = std::vector<Ref<SoldierDTO>>;

struct Squad {
    std::vector<float> Levels;  // the squad's level with, and without, soldiers whom the mission forbids
    SquadInfo::Soldiers Soldiers;
    std::string Name;  // a hash of the soldiers, for caching results
};

/// The recruit whom the tutorial will add before the second mission's briefing, or null. The client does not request
/// new levels when he joins.
Ref<SoldierDTO> ExpectedRecruit(const Call& call) {
    const auto& rookies = call.Player.RecruitingField->Rookies;
    const auto& army = call.Player.Army->Soldiers;
    const bool isSecond = call.Rules.GetMissionIndex(call.Player.CampaignProgress->MissionId) == 1;
    if (!isSecond || army.size() != 1 || rookies.empty() || !IsLessonLeft(call, "5_2ndRecruit"))
        return nullptr;
    return MakeSoldier(rookies.front()->InitialProfile, army.front()->Id + 1, call.Rules);
}

/// Replaces the squad's soldiers for whom `isAway` is true by the best others who are ready to fight.
template <class Condition>
void ReplaceAwaySoldiers(const Call& call, Group& squad, const Condition& isAway) {
    Group others = call.Player.Army->Soldiers;
    std::erase_if(others, [&](const Ref<SoldierDTO>& each) {
        return each->Status != SoldierStatus::Ready || isAway(each) || std::ranges::count(squad, each) > 0;
    });
    std::ranges::stable_sort(others, std::greater(), &SoldierDTO::Level);
    others.resize(std::min(others.size(), std::size_t(std::erase_if(squad, isAway))));
    squad.insert(squad.end(), others.begin(), others.end());
}

/// The squads that the player may have when he reads a briefing, since the client requests no new levels while wounded
/// soldiers recover. First the squad of each of the next ten minutes. Then one in which others replace the soldiers who
/// need more than `patience` minutes. Last the squad with all soldiers healed.
std::vector<Group> ExpectedGroups(const Call& call) {
    constexpr int minutes = 10, patience = 8;
    const auto wait = [&](const auto& each) { return each->Wound->Timer->RemainingTime(call.Now); };
    const auto isAwayIn = [&](int minute) {
        return [=](const auto& each) { return wait(each) > TimeSpan::Minutes(minute); };
    };
    Group healed = call.Player.Army->Soldiers;
    std::erase_if(healed, [](const Ref<SoldierDTO>& each) {
        return !each->IsFighter || each->Status == SoldierStatus::Training;
    });
    std::ranges::stable_sort(
        healed, {}, [&](const auto& each) { return std::pair(wait(each), each->FightingSquadIndex); });
    // There may be more soldiers than places, as others have replaced the wounded: drop those who recover last.
    healed.resize(std::min(healed.size(), std::size_t(call.Rules.FightingSquadLimit())));
    std::vector<Group> groups;
    for (int minute = 0; minute < minutes; ++minute)
        std::erase_if(groups.emplace_back(healed), isAwayIn(minute));
    ReplaceAwaySoldiers(call, groups.emplace_back(healed), isAwayIn(patience));
    groups.push_back(healed);
    return groups;
}

std::vector<Squad> SquadsOf(const Call& call, std::vector<Group> groups,
                            const std::vector<SoldierClass>& barred = {}) {
    std::vector<Squad> squads;
    const Ref<SoldierDTO> recruit = ExpectedRecruit(call);
    for (Group& soldiers : groups) {
        if (soldiers.empty()) continue;
        if (recruit) soldiers.push_back(recruit);
        Squad squad{.Levels = {SquadLevelOf(soldiers)}};
        ReplaceAwaySoldiers(call, soldiers,
                            [&](const auto& each) { return std::ranges::count(barred, each->Class) > 0; });
        squad.Levels.push_back(SquadLevelOf(soldiers));
        for (const Ref<SoldierDTO>& each : soldiers) {
            const Ref<SoldierInfo> info = ToSoldierInfo(*each, Camp::Attacker, call.Rules);
            info->StartKillsCount = info->KillsCount = info->StartExperience = info->Experience = 0;
            squad.Soldiers.push_back(info);
        }
        squad.Name = std::to_string(HashText(ToJson(squad.Soldiers)));
        squads.push_back(squad);
    }
    return squads;
}

/// Simulates battles of the squad against the enemies and returns how dangerous they are. `help` is what the squad can
/// use before the waves. Only in every second battle the squad has `orders`: if they decide who wins, the enemies are a
/// match. Results are cached.
Threat SimulateThreat(const Call& call, const Squad& squad, const std::string& enemies, const Waves& waves,
                      const BattleConsumableActionsData& help, const Orders& orders) {
    constexpr int tries = 12, clear = 6;
    constexpr std::size_t most = 10'000;
    const AirStrikeInfo strike = BaseAirStrike(call);
    auto& known = call.Visit.Realm.Trials;
    if (known.size() > most) known.clear();
    const auto [outcome, isNew] =
        known.try_emplace(Format("{0}/{1}/{2}/{3}/{4}/{5}", enemies, squad.Name, help.HealingsCount,
                                 help.ResurrectionsCount, help.AirStrikesCount, strike.Damage));
    if (!isNew) return outcome->second;
    int lead = 0;
    for (int number = 0; number < tries && std::abs(lead) < clear; ++number) {
        const Ref<SquadInfo> fighters = SquadInfo::Make("", Camp::Attacker, 0, 0, help);
        for (const Ref<SoldierInfo>& each : squad.Soldiers) fighters->AddSoldier(New(*each));
        lead += WinsAllWaves(fighters, waves, std::uint32_t(number), call.Rules, strike,
                             number % 2 ? orders : Orders())
                    ? 1
                    : -1;
    }
    outcome->second = lead >= clear ? Threat::None : lead <= -clear ? Threat::Overwhelming : Threat::Match;
    return outcome->second;
}

/// The enemies' level with which the client's warning is right for most of these squads. Among equally good levels, the
/// nearest to `own`.
int FindLevelForWarning(const Call& call, const std::vector<Squad>& squads, int own,
                        const std::string& enemies, const Waves& waves,
                        const BattleConsumableActionsData& help, const Orders& orders = {}) {
    constexpr int highest = 100;
    int best = -3;  // so low that the client shows no warning
    if (squads.empty()) return best;
    std::vector<std::pair<float, Threat>> outcomes;
    for (const Squad& each : squads) {
        const Threat outcome = SimulateThreat(call, each, enemies, waves, help, orders);
        for (const float level : each.Levels) outcomes.push_back({level, outcome});
    }
    const auto errorOf = [&](int level) {
        std::array<int, 3> errors{};  // the number of warnings that are 0, 1 or 2 steps wrong
        for (const auto& [squad, outcome] : outcomes)
            ++errors[std::size_t(std::abs(int(GetThreat(squad, float(level))) - int(outcome)))];
        // Two steps are worst: no warning of overwhelming enemies, or the reverse.
        return std::tuple(errors[2], errors[1], std::abs(level - own));
    };
    for (int level = 0; level <= highest; ++level)
        if (errorOf(level) < errorOf(best)) best = level;
    return best;
}

Ref<MissionSummaryDTO>& SummaryIn(Ref<MissionSummaryDTO>& mission) { return mission; }
template <class Opponent>
Ref<MissionSummaryDTO>& SummaryIn(const Ref<Opponent>& opponent) {
    return opponent->Mission;
}

}  // namespace

float SquadLevelOf(const std::vector<Ref<SoldierDTO>>& squad) {
    int trainings = 0;
    for (const Ref<SoldierDTO>& each : squad) trainings += each->Training->Number;
    return GetSquadLevel(trainings);
}

void UpdateMissionLevels(Call& call) {
    PlayerDTO& player = call.Player;
    if (player.BattlePreparingState) return;  // no briefing can be opened during a battle
    const std::vector<Group> groups = ExpectedGroups(call);
    const std::vector<Squad> squads = SquadsOf(call, groups);
    const BattleConsumableActionsData help = BaseConsumables(call);
    const auto tell = [&](Ref<MissionSummaryDTO>& shown) {
        const Mission mission = PlanFor(call.Profile, shown->Id, call.Rules);
        const std::string name =
            Format("{0}/{1}/{2}/{3}", mission.Id, mission.Level, mission.Health, mission.LeaderHealth);
        const Ref<MissionSummaryDTO> summary = Summarize(mission, call.Rules);
        const auto& barred = summary->InitCondition->ForbiddenClasses;
        summary->Level = FindLevelForWarning(call, barred.empty() ? squads : SquadsOf(call, groups, barred),
                                             summary->Level, name, MakeWaves(mission, call.Rules), help,
                                             WiseOrders(mission));
        if (ToJson(summary) == ToJson(shown)) return false;
        shown = summary;
        return true;
    };
    const auto tellAll = [&](auto& list) {
        if (!list.Missions) return;
        for (auto& each : *list.Missions) list.MissionsVersion += tell(SummaryIn(each));
    };
    CampaignProgressDTO& campaign = *player.CampaignProgress;
    // After the last mission of a stage, the client goes on to the next stage without asking for new levels.
    const int next = call.Rules.GetMissionIndex(campaign.MissionId) + (campaign.IsStageCompleted ? 1 : 0);
    for (Ref<MissionSummaryDTO>& each : *campaign.Missions)
        if (call.Rules.GetMissionIndex(each->Id) == next) campaign.MissionsVersion += tell(each);
    tellAll(*player.FarmProgress);
    tellAll(*player.BossProgress);
    tellAll(*player.LadderProgress);
    tellAll(*player.DailyBossProgress);
    VipCampaignMissionsInfoDTO& vip = *player.VipCampaignProgress->MissionsInfo;
    for (Ref<MissionSummaryDTO>& each : vip.Missions) vip.MissionsVersion += tell(each);
}

void SetTrainingsForWarning(const Call& call, const RaidOpponentDTO& rival) {
    Waves waves(1);
    for (const Ref<SoldierDTO>& each : rival.Soldiers) {
        waves.front().push_back(ToSoldierInfo(*each, Camp::Defender, call.Rules));
        each->Training->Number = 0;
    }
    // Only the squads of the next two minutes count: the client requests the rival each time it shows him, and a raid
    // starts without preparations.
    std::vector<Group> groups = ExpectedGroups(call);
    groups.resize(2);
    rival.Soldiers.front()->Training->Number =
        MissionSquadSize * FindLevelForWarning(call, SquadsOf(call, groups), 0, rival.Id, waves, {});
}

}  // namespace kestrova::local_server

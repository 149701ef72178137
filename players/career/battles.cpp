#include "players/career/battles.h"

#include "foundation/game/soldier_classes.h"
#include "local_server/briefings.h"
#include "local_server/soldiers.h"

namespace kestrova::career {

using namespace local_server;
using namespace networking;

/// Null if the mission is not available any more.
static Ref<MissionSummaryDTO> BriefingOf(const MissionSummaries& missions, const std::string& id) {
    const auto found = std::ranges::find(missions, id, [](const auto& each) { return each->Id; });
    return found == missions.end() ? nullptr : *found;
}

static std::vector<Target> FindRaids(Account& me, float level) {
    std::vector<Target> raids;
    if (me.Player->RaidProgress->Opponents.empty()) return raids;
    const auto rivals = me.Ask<std::vector<Ref<RaidOpponentDTO>>>("GET", "/api/players/opponents");
    for (const Ref<RaidOpponentDTO>& rival : *rivals) {
        if (rival->HasShield) continue;
        SquadInfo::Soldiers defenders;
        for (const auto& each : rival->Soldiers)
            defenders.push_back(ToSoldierInfo(*each, Camp::Defender, me.Rules));
        raids.push_back({"battle",
                         "/initiate/" + rival->Id + "/3",
                         rival->Id,
                         rival->PossibleReward,
                         GetThreat(level, SquadLevelOf(rival->Soldiers)),
                         {defenders}});
    }
    return raids;
}

std::vector<Target> FindTargets(Account& me) {
    const PlayerDTO& player = *me.Player;
    const float level = SquadLevelOf(me.Fighters());
    std::vector<Target> all;
    const auto add = [&](const std::string& kind, const std::string& start,
                         const Ref<MissionSummaryDTO>& briefing) {
        const Mission mission = PlanFor(me.Profile, briefing->Id, me.Rules);
        all.push_back({kind, start, briefing->Id, briefing->Reward, GetThreat(level, float(briefing->Level)),
                       MakeWaves(mission, me.Rules), WiseOrders(mission)});
    };
    const auto addPlain = [&](const std::string& kind, const Ref<MissionSummaryDTO>& briefing) {
        if (briefing) add(kind, "/initiate/" + briefing->Id, briefing);
    };
    const CampaignProgressDTO& campaign = *player.CampaignProgress;
    if (!campaign.IsCompleted && !campaign.IsStageCompleted)
        add("campaign", "/initiate", BriefingOf(*campaign.Missions, campaign.MissionId));
    for (const Ref<DailyBossOpponentDTO>& boss : player.DailyBossProgress->ScheduledBosses)
        if (!boss->IsCompleted)
            add("dailyBoss", Format("/{0}/stage/{1}/initiate", boss->Id, boss->ActiveStageIndex),
                BriefingOf(*player.DailyBossProgress->Missions,
                           me.Rules.GetDailyBossMissionId(boss->Id, boss->ActiveStageIndex)));
    for (const Ref<BossOpponentDTO>& each : *player.BossProgress->Missions) addPlain("boss", each->Mission);
    for (const Ref<LadderOpponentDTO>& each : *player.LadderProgress->Missions)
        if (!each->Timer->IsCompleted(me.Now)) add("ladder", "/initiate/" + each->LadderId, each->Mission);
    // The second mission of a day is for VIPs only.
    const auto isOpen = [&](const VipCampaignStageDTO& stage) {
        return !stage.IsRewardCollected &&
               (player.VipSubscription ||
                std::ranges::none_of(stage.Missions, [](const auto& each) { return each->IsCompleted; }));
    };
    for (const Ref<VipCampaignDTO>& chain : player.VipCampaignProgress->VipCampaigns)
        for (const Ref<VipCampaignStageDTO>& stage : chain->Stages)
            for (const Ref<VipCampaignMissionDTO>& each : stage->Missions)
                if (isOpen(*stage) && !each->IsCompleted)
                    addPlain("vipcampaign",
                             BriefingOf(player.VipCampaignProgress->MissionsInfo->Missions, each->Id));
    for (const Ref<MissionSummaryDTO>& each : *player.FarmProgress->Missions) addPlain("farm", each);
    std::ranges::move(FindRaids(me, level), std::back_inserter(all));
    return all;
}

// A raid starts without a preparation.
static bool IsPrepared(const Target& target) { return target.Kind != "battle"; }

/// The soldiers for a mission. Some supply runs require a sniper or forbid one.
static std::vector<Ref<SoldierDTO>> SquadFor(const Account& me, const Target& target) {
    if (target.Kind != "farm") return me.Fighters();
    const InitMissionConditionDTO condition = ConditionOf(PlanMission(target.Id, me.Rules));
    const auto isSniper = [](const auto& each) { return each->Class == SoldierClass::Sniper; };
    auto army = me.Army();
    std::erase_if(army, [&](const auto& each) {
        return each->Status != SoldierStatus::Ready ||
               (isSniper(each) && !condition.ForbiddenClasses.empty());
    });
    if (const auto best = std::ranges::find_if(army, isSniper);
        best != army.end() && !condition.RequiredClasses.empty())
        std::rotate(army.begin(), best, best + 1);
    army.resize(std::min(army.size(), me.Squad().size()));
    return army;
}

double ChanceAgainst(const Account& me, const Target& target) {
    // Other seeds than those with which the server rates missions.
    constexpr std::uint32_t tries = 20, firstSeed = 1'000;
    using enum RoomImprovementName;
    using enum RoomImprovementParameterName;
    const AirStrikeInfo strike{.Target = {},
                               .Damage = me.Improvement(AirStrike, Damage),
                               .DamageArea = me.Improvement(AirStrike, Area)};
    BattleConsumableActionsData help;
    if (IsPrepared(target))
        help = {.HealingsCount = me.Improvement(BattleHealing, Count),
                .ResurrectionsCount = me.Improvement(BattleResurrection, Count),
                .AirStrikesCount = me.Improvement(AirStrike, Count)};
    const auto fighters = SquadFor(me, target);
    int won = 0;
    for (std::uint32_t number = 0; number < tries; ++number) {
        const Ref<SquadInfo> squad = SquadInfo::Make("", Camp::Attacker, 0, 0, help);
        for (const Ref<SoldierDTO>& each : fighters)
            squad->AddSoldier(ToSoldierInfo(*each, Camp::Attacker, me.Rules));
        if (squad->AllSoldiers.empty()) return 0;
        won += WinsAllWaves(squad, target.Waves, firstSeed + number, me.Rules, strike, target.Orders);
    }
    return double(won) / tries;
}

static void PrepareWave(Account& me, const BattleInfo& info, const Orders& orders) {
    GiveTargets(orders, info.WaveIndex, info.AttackerSquad());
    for (const Ref<SoldierInfo>& each : info.AttackerSquad().AllSoldiers) {
        if (each->IsDead) me.Try("PUT", Format("/api/battles/soldier/{0}/resurrect", each->Identity.Id));
        else if (2 * each->Health < each->MaxHealth)
            me.Try("PUT", Format("/api/battles/soldier/{0}/heal", each->Identity.Id));
    }
    if (info.WaveIndex < orders.FirstStrike) return;
    me.Try("PUT",
           Format("/api/battles/target/{0}/airstrike", info.DefenderSquad().AllSoldiers.back()->Identity.Id));
}

static ContinueBattleRequestDTO TargetsOf(const SquadInfo& squad) {
    ContinueBattleRequestDTO request;
    for (const Ref<SoldierInfo>& each : squad.AllSoldiers)
        if (each->DefaultTarget)
            request.DefaultTargets.emplace_back(each->Identity.Id, each->DefaultTarget->Id);
    return request;
}

/// Lets the time pass that a player needs to prepare and watch the wave.
static void SpendTimeOn(Account& me, const SimulationInfo& wave) {
    const auto rounds = std::ranges::count(wave.ActionLogs, ActionName::StartRound, &ActionLog::ActionName);
    for (int seconds = 20 + 4 * int(rounds); seconds > 0; seconds -= 60) {
        me.Now = me.Now + TimeSpan::Seconds(std::min(seconds, 60));
        me.Try("GET", "/api/ingameTime/track");
    }
}

std::optional<Outcome> Fight(Account& me, const Target& target) {
    const std::string path = "/api/battles/" + target.Kind;
    const auto fighters = SquadFor(me, target);
    for (const Ref<SoldierDTO>& each : me.Fighters())  // frees places in the squad
        if (std::ranges::count(fighters, each) == 0) me.SetFighter(each->Id, false);
    for (const Ref<SoldierDTO>& each : fighters)
        if (!each->IsFighter) me.SetFighter(each->Id, true);
    const auto begun = me.Ask<Ref<BattlePreparingStateDTO>>("POST", path + target.Start);
    std::optional<Outcome> outcome;
    for (Ref<BattlePreparingStateDTO> wave = begun.value_or(nullptr); wave;) {
        if (IsPrepared(target)) PrepareWave(me, *wave->BattleInfo, target.Orders);
        const auto battle = me.Ask<PlayerBattleDTO>("POST", path + "/continue",
                                                    ToJson(TargetsOf(wave->BattleInfo->AttackerSquad())))
                                .value();
        SpendTimeOn(me, *battle.SimulationInfo);
        const SquadInfo& squad = *battle.SimulationInfo->BattleInfo->GetSquad(battle.Camp);
        outcome = {squad.BattleResult == BattleResult::Win, battle.TotalReward};
        wave = battle.Player->BattlePreparingState;
    }
    me.ReloadProfile();
    return outcome;
}

}  // namespace kestrova::career

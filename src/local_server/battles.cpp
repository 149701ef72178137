#include "local_server/battles.h"

#include "configuration/document/client_config.h"
#include "foundation/battle/disposition.h"
#include "foundation/json/json.h"
#include "local_server/army.h"
#include "local_server/battle/simulation.h"
#include "local_server/progress.h"
#include "local_server/soldiers.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

constexpr TimeSpan preparingTime = TimeSpan::Minutes(2);

int FriendsHelpCount(const Call& call, BattleType type) {
    for (const auto& each : call.Visit.Realm.Document->SocialConfig->FriendsSoldiersHelpCountsConfig)
        if (each.BattleType == type) return each.Count;
    return 0;
}

void ChooseTargets(const SquadInfo& squad, const ContinueBattleRequestDTO& request) {
    const Camp enemies = GetOpponentCamp(squad.Camp);
    for (const auto& [soldier, target] : request.DefaultTargets)
        if (const auto found = squad.GetSoldier({soldier, squad.Camp}))
            found->DefaultTarget = {target, enemies};
}

Ref<BattlePreparingStateDTO> PrepareNextWave(const Call& call, const BattlePreparingStateDTO& battle) {
    const Ref<BattlePreparingStateDTO> next = New(battle);
    const Mission mission = PlanMission(battle.MissionId, call.Rules);
    ++next->WaveIndex;
    next->PreparingTimer = StartedTimer(preparingTime, call.Now);
    const Ref<SquadInfo> squad =
        FromJson<Ref<SquadInfo>>(ToJson(battle.BattleInfo->GetSquad(Camp::Attacker)));
    squad->ResetDefaultTargets();
    next->BattleInfo = New<BattleInfo>();
    next->BattleInfo->WaveIndex = next->WaveIndex;
    next->BattleInfo->AddSquad(squad);
    PlaceOpponents(*next->BattleInfo, mission.Id, mission.Level,
                   DrawEnemies(mission, next->WaveIndex, call.Rules));
    return next;
}

}  // namespace

Ref<BattlePreparingStateDTO> CurrentBattle(const Call& call, ApiErrorCode refusal) {
    if (!call.Player.BattlePreparingState) throw Refusal(refusal, "No battle waits for this player.");
    return call.Player.BattlePreparingState;
}

Ref<SquadInfo> MakePlayerSquad(Call& call, BattleType type) {
    using enum RoomImprovementName;
    const auto count = [&](RoomImprovementName name) {
        return int(call.Improvement(name, RoomImprovementParameterName::Count));
    };
    const Ref<SquadInfo> squad =
        SquadInfo::Make(call.Player.Name, Camp::Attacker, call.Player.GameRating, call.BestLevel(),
                        {.HealingsCount = count(BattleHealing),
                         .ResurrectionsCount = count(BattleResurrection),
                         .AirStrikesCount = std::min(1, count(AirStrike)),
                         .FriendsSoldiersHelpCount = FriendsHelpCount(call, type)});
    for (const Ref<SoldierDTO>& each : call.FightingSquad()) {
        const Ref<SoldierInfo> soldier = ToSoldierInfo(*each, Camp::Attacker, call.Rules);
        soldier->StartExperience = soldier->Experience = each->Experience;
        squad->AddSoldier(soldier);
    }
    if (squad->AllSoldiers.empty())
        throw Refusal(ApiErrorCode::CannotInitiateBattle, "Nobody in the squad is ready to fight.");
    DefaultDispositionManager().PlaceSquad(*squad);
    return squad;
}

void PlaceOpponents(BattleInfo& info, const std::string& name, int level,
                    const SquadInfo::Soldiers& soldiers) {
    info.PlaceSquad(SquadInfo::Make(name, Camp::Defender, 0, level), soldiers, DefaultDispositionManager());
}

Ref<BattlePreparingStateDTO> PrepareMission(Call& call, const Mission& mission, BattleType type) {
    const Ref<BattlePreparingStateDTO> battle = New<BattlePreparingStateDTO>();
    battle->BattleType = type;
    battle->LocationBack = mission.Place;
    battle->MissionId = mission.Id;
    battle->WavesCount = mission.WavesCount;
    battle->PreparingTimer = StartedTimer(preparingTime, call.Now);
    battle->BattleInfo = New<BattleInfo>();
    battle->BattleInfo->AddSquad(MakePlayerSquad(call, type));
    PlaceOpponents(*battle->BattleInfo, mission.Id, mission.Level, DrawEnemies(mission, 0, call.Rules));
    call.Player.BattlePreparingState = battle;
    return battle;
}

PlayerBattleDTO FightPreparedWave(Call& call, const ContinueBattleRequestDTO& request, BattleType type) {
    const Ref<BattlePreparingStateDTO> battle = CurrentBattle(call, ApiErrorCode::CannotContinueBattle);
    if (battle->BattleType != type)
        throw Refusal(ApiErrorCode::CannotContinueBattle, "Another battle waits.");
    BattleInfo& info = *battle->BattleInfo;
    ChooseTargets(info.AttackerSquad(), request);
    const std::uint32_t seed = call.Draw().Seed();
    WaveResult wave = FightWave(info, call.Rules, seed);
    const bool isWon = wave.Winner == Camp::Attacker;

    PlayerBattleDTO answer;
    answer.Id = Format("{0}-{1}", call.Player.Id, call.Profile.Draws);
    answer.SimulationInfo = New(SimulationInfo{int(seed), battle->BattleInfo, std::move(wave.Log)});
    answer.Camp = Camp::Attacker;
    answer.LocationBack = battle->LocationBack;
    if (isWon) {
        answer.Reward = LootOf(info.DefenderSquad());
        answer.Reward.Money = answer.Reward.Money + info.AttackerSquad().MoneyEarned;
        answer.Reward = call.Multiply(answer.Reward);
    }
    answer.TotalReward = battle->CurrentReward = Sum(battle->CurrentReward, answer.Reward);
    if (isWon && battle->WaveIndex + 1 < battle->WavesCount) {
        call.Player.BattlePreparingState = PrepareNextWave(call, *battle);
    } else {
        call.Player.BattlePreparingState = nullptr;
        ReturnSquad(call, info.AttackerSquad());
        call.Gain(answer.TotalReward);
        EndMission(call, *battle, isWon);
    }
    answer.Player = call.ShowPlayer();
    answer.InboxNotifications = int(call.Profile.Inbox.size());
    return answer;
}

void ReturnSquad(Call& call, const SquadInfo& squad) {
    for (const Ref<SoldierInfo>& each : squad.AllSoldiers) {
        if (each->IsFriendSoldier()) continue;
        SoldierDTO& soldier = *call.FindSoldier(each->Identity.Id);
        soldier.KillsCount = each->KillsCount;
        ++soldier.MissionsCount;
        // He reaches the next level only when the player pays for it.
        const int top = std::max(soldier.Experience, call.Rules.GetExperience(soldier.Level + 1) - 1);
        soldier.Experience = std::clamp(each->Experience, soldier.Experience, top);
        if (each->IsDead) Wound(call, soldier, each->FatalWound);
    }
}

void EndMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon) {
    BattlesStatsDTO& stats = *call.Player.BattlesStats;
    ++stats.AttacksCount;
    if (!isWon) return;
    ++stats.BattlesWon;
    if (battle.BattleType == BattleType::CampaignMission) WinCampaignMission(call);
}

}  // namespace kestrova::local_server

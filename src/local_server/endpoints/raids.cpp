#include "configuration/document/client_config.h"
#include "foundation/battle/disposition.h"
#include "foundation/rounding.h"
#include "local_server/balance.h"
#include "local_server/battle/simulation.h"
#include "local_server/briefings.h"
#include "local_server/endpoint.h"
#include "local_server/other_players.h"
#include "local_server/progress.h"
#include "local_server/soldiers.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

SquadInfo::Soldiers ToCamp(const std::vector<Ref<SoldierDTO>>& army, Camp camp,
                           const GameConfigProvider& rules) {
    SquadInfo::Soldiers soldiers;
    for (const Ref<SoldierDTO>& each : army) soldiers.push_back(ToSoldierInfo(*each, camp, rules));
    return soldiers;
}

/// Makes the id of a new rival with this difficulty. An easy rival brings hardly any rating, so that a player cannot
/// rise by beating only weak rivals.
std::string MakeRivalId(Call& call, double place) {
    const auto& rank = call.Rules.GetRankConfig(call.Rules.GetPlayerRank(call.Player.GameRating));
    // The difficulty of the strongest rival. It is lower for beginners, who would lose their first raids otherwise.
    const double reach = std::min(0.05 + call.Player.GameRating / 100.0, 1.0);
    const int rating = RatingAt(place * reach, call.Player.GameRating, call.Rules);
    const int prize = std::max(1, RoundToInt(2 * place * rank.AttackerGameRatingWin));
    std::string id;
    do id = RivalId(++call.Profile.Draws, rating, LevelAt(rating, call.Rules), prize);
    while (std::ranges::any_of(call.Player.RaidProgress->Opponents,
                               [&](const std::string& each) { return AreAlike(each, id); }));
    return id;
}

/// Makes the id of a random rival who has no shield, so that the player can attack him.
std::string MakeAttackableRivalId(Call& call) {
    const double place = call.NewRandom().Range(0.0, 1.0);
    std::string id;
    do id = MakeRivalId(call, place);
    while (MakeRival(id, call.Rules)->HasShield);
    return id;
}

BattleReport& FindReport(Call& call, std::string_view battleId, ApiErrorCode refusal) {
    const auto found = std::ranges::find(call.Profile.Reports, battleId, &BattleReport::BattleId);
    if (found == call.Profile.Reports.end()) throw Refusal(refusal, "There is no report of this battle.");
    return *found;
}

/// Adds a report and removes the oldest ones above the limit. Their uncollected gold moves to a newer report.
void AddReport(Call& call, BattleReport report) {
    auto& reports = call.Profile.Reports;
    reports.insert(reports.begin(), std::move(report));
    const auto hasGold = [](const BattleReport& each) {
        return each.DefenseReward != Money{} && !each.IsDefenseRewardCollected;
    };
    const int limit = std::max(call.Rules.GameConfig().BattleReportsLimit, 1);
    while (int(reports.size()) > limit) {
        auto oldest = reports.rbegin();
        if (hasGold(*oldest)) {
            const auto heir = std::find_if(oldest + 1, reports.rend(), hasGold);
            if (heir != reports.rend()) heir->DefenseReward = heir->DefenseReward + oldest->DefenseReward;
            else ++oldest;  // no other report can take the gold
        }
        if (oldest - reports.rbegin() < call.Profile.SeenReports) --call.Profile.SeenReports;
        reports.erase(std::next(oldest).base());
    }
}

/// Stores a battle for replays, and deletes the battles that have no report any more.
void StoreForReplay(Call& call, const PlayerBattleDTO& battle) {
    std::vector<std::string> reported;
    for (const BattleReport& each : call.Profile.Reports) reported.push_back(each.BattleId);
    Store& store = call.Visit.Realm.Storage;
    store.KeepBattle(battle.Id, ToJson(battle));
    store.DeleteOtherBattles(call.Player.Id, reported);
}

BattleReport DescribeRival(const Call& call, const RaidOpponentDTO& rival, const PlayerBattleDTO& battle) {
    BattleReport report;
    report.BattleId = battle.Id;
    report.Result = battle.SimulationInfo->BattleInfo->GetSquad(battle.Camp)->BattleResult;
    report.Reward = battle.TotalReward;
    report.OpponentId = rival.Id;
    report.OpponentName = rival.Name;
    report.OpponentCountry = StatsOf(rival.Id, rival.GameRating).Country;
    report.OpponentGameRating = rival.GameRating;
    report.RevengeStatus = RevengeStatus::NotAvailable;
    report.CreatedAt = call.Now;
    return report;
}

Ref<BattlePreparingStateDTO> PrepareRaid(Call& call, const RaidOpponentDTO& rival, BattleType type,
                                         BattleLocationName place) {
    const Ref<BattlePreparingStateDTO> battle = PrepareBattle(call, type, rival.Id, 1, {place});
    const SquadInfo::Soldiers defenders = ToCamp(rival.Soldiers, Camp::Defender, call.Rules);
    defenders.front()->MoneyBonus = rival.PossibleReward.Money;
    defenders.front()->SkillPointsBonus = rival.PossibleReward.SkillPoints;
    PlaceOpponents(*battle->BattleInfo, rival.Name, call.BestLevel(), defenders);
    return battle;
}

}  // namespace

void SimulateAttackOnBase(Call& call, TimeSpan away) {
    const std::vector<Ref<SoldierDTO>> squad = call.FightingSquad();
    if (squad.empty() || !IsUnlocked(call, MissionType::Pvp)) return;
    const Ref<RaidOpponentDTO> rival = MakeRival(MakeAttackableRivalId(call), call.Rules);
    const DefaultDispositionManager places;
    const Ref<BattleInfo> info = New<BattleInfo>();
    info->PlaceSquad(SquadInfo::Make(rival->Name, Camp::Attacker, rival->GameRating, 0),
                     ToCamp(rival->Soldiers, Camp::Attacker, call.Rules), places);
    info->PlaceSquad(SquadInfo::Make(call.Player.Name, Camp::Defender, call.Player.GameRating, 0),
                     ToCamp(squad, Camp::Defender, call.Rules), places);
    Random random = call.NewRandom();
    PlayerBattleDTO battle = SimulateWave(call, info, Camp::Defender, random.Seed());
    RemoveExperience(battle.SimulationInfo->ActionLogs);  // only the rival's soldiers keep it
    battle.LocationBack.LocationName = BattleLocationName(random.Range(1, 6));
    const bool isHeld = info->DefenderSquad().BattleResult == BattleResult::Win;
    battle.TotalReward.GameRating = RatingChangeByDefence(call, isHeld);
    BattleReport report = DescribeRival(call, *rival, battle);
    if (isHeld) report.DefenseReward = {random.Range(1, 6), 0};
    else report.RevengeStatus = RevengeStatus::Open;
    constexpr int someMinutes = 5;
    report.CreatedAt = call.Now - TimeSpan::Minutes(random.Range(someMinutes, int(away.TotalMinutes())));
    call.Reward(report.Reward);
    AddReport(call, report);
    StoreForReplay(call, battle);
}

void RenewOpponents(Call& call) {
    RaidProgressDTO& raids = *call.Player.RaidProgress;
    const bool isUnlocked = IsUnlocked(call, MissionType::Pvp);
    const bool isFirst = isUnlocked && raids.Opponents.empty() && call.Profile.RivalsVersion == 0;
    if (!isFirst && !IsDue(raids.Timer, call.Now)) return;
    constexpr int rivalsCount = 5;
    const auto& rank = call.Rules.GetRankConfig(call.Rules.GetPlayerRank(call.Player.GameRating));
    raids.Timer = StartedTimer(rank.RaidOpponentFindInterval, call.Now);
    if (!isUnlocked) return;
    ++call.Profile.RivalsVersion;
    raids.Opponents.clear();  // also rivals who were not defeated or have a shield
    call.Profile.RerolledAt.clear();
    for (int number = 0; number < rivalsCount; ++number)
        raids.Opponents.push_back(MakeRivalId(call, DifficultyOf(number, rivalsCount)));
}

void EndRaid(Call& call, const BattlePreparingStateDTO& battle, bool isWon) {
    ++(isWon ? call.Player.BattlesStats->PvPWon : call.Player.BattlesStats->PvPLost);
    std::erase(call.Player.RaidProgress->Opponents, battle.MissionId);
    call.Profile.RerolledAt.Remove(battle.MissionId);
    if (battle.BattleType != BattleType::Revenge) return;
    for (BattleReport& each : call.Profile.Reports)
        if (each.OpponentId == battle.MissionId && each.RevengeStatus == RevengeStatus::Open)
            each.RevengeStatus = isWon ? RevengeStatus::Success : RevengeStatus::Failed;
}

void ReportRaid(Call& call, const BattlePreparingStateDTO& battle, const PlayerBattleDTO& answer) {
    BattleReport report = DescribeRival(call, *MakeRival(battle.MissionId, call.Rules), answer);
    report.IsAttacker = true;
    AddReport(call, report);
    ++call.Profile.SeenReports;  // the player knows about his own raid
    StoreForReplay(call, answer);
}

namespace {

/// The time until the player can replace this rival. A rival who has just replaced another one stays for 30 seconds.
TimeSpan UntilReroll(const Call& call, const std::string& opponentId) {
    constexpr TimeSpan pause = TimeSpan::Seconds(30);
    const DateTime* came = call.Profile.RerolledAt.Find(opponentId);
    return came ? std::max(*came + pause - call.Now, TimeSpan()) : TimeSpan();
}

Ref<RaidOpponentDTO> ShowRival(Call& call, std::string id) {
    const Ref<RaidOpponentDTO> rival = MakeRival(id, call.Rules);
    rival->PossibleReward.GameRating = RatingChangeByAttack(call, *rival, true);
    // A victory over a weak rival brings the cash that the player's own rank guarantees.
    const auto& rank = call.Rules.GetRankConfig(call.Rules.GetPlayerRank(call.Player.GameRating));
    int& cash = rival->PossibleReward.Money.Virtual;
    cash = std::max(cash, rank.MoneyRewardBase.Virtual);
    SetTrainingsForWarning(call, *rival);
    rival->RerollRemainingTime = UntilReroll(call, id);
    return rival;
}

std::vector<Ref<RaidOpponentDTO>> ShowOpponents(Call& call) {
    RenewOpponents(call);
    std::vector<Ref<RaidOpponentDTO>> rivals;
    for (const std::string& id : call.Player.RaidProgress->Opponents) rivals.push_back(ShowRival(call, id));
    return rivals;
}

std::string& FindOpponent(Call& call, std::string_view id) {
    auto& opponents = call.Player.RaidProgress->Opponents;
    const auto found = std::ranges::find(opponents, id);
    if (found == opponents.end()) throw Refusal(ApiErrorCode::OpponentNotFound);
    return *found;
}

Ref<RaidOpponentDTO> ReplaceOpponent(Call& call, std::string id) {
    std::string& opponent = FindOpponent(call, id);
    if (UntilReroll(call, id) > TimeSpan()) throw Refusal(ApiErrorCode::CannotRerollOpponent);
    call.Profile.RerolledAt.Remove(id);
    opponent = MakeAttackableRivalId(call);
    call.Profile.RerolledAt[opponent] = call.Now;
    return ShowRival(call, opponent);
}

Ref<BattlePreparingStateDTO> StartRaid(Call& call, std::string id, BattleLocationName place) {
    const Ref<RaidOpponentDTO> rival = MakeRival(FindOpponent(call, id), call.Rules);
    if (rival->HasShield) throw Refusal(ApiErrorCode::OpponentHasShield);
    return PrepareRaid(call, *rival, BattleType::Simple, place);
}

std::vector<BattleReport> ShowReports(Call& call) {
    call.Profile.SeenReports = int(call.Profile.Reports.size());
    return call.Profile.Reports;
}

Ref<BattlePreparingStateDTO> StartRevenge(Call& call, std::string battleId) {
    const BattleReport& report = FindReport(call, battleId, ApiErrorCode::CannotTakeRevenge);
    if (report.RevengeStatus != RevengeStatus::Open) throw Refusal(ApiErrorCode::CannotTakeRevenge);
    return PrepareRaid(call, *MakeRival(report.OpponentId, call.Rules), BattleType::Revenge,
                       BattleLocationName::London);
}

PlayerBattleDTO Replay(Call& call, std::string battleId) {
    FindReport(call, battleId, ApiErrorCode::OnlyCombatantCanReplay);
    const auto document = call.Visit.Realm.Storage.ReadBattle(battleId);
    if (!document) throw Refusal(ApiErrorCode::BattleNotFound);
    auto battle = FromJson<PlayerBattleDTO>(*document);
    battle.Player = New(PlayerDTO{.Army = call.Player.Army});  // where the client looks for the soldiers
    return battle;
}

PlayerResourcesDTO CollectDefenseReward(Call& call, std::string battleId) {
    constexpr ApiErrorCode refusal = ApiErrorCode::CannotCollectDefenseReward;
    BattleReport& report = FindReport(call, battleId, refusal);
    if (report.DefenseReward == Money{} || std::exchange(report.IsDefenseRewardCollected, true))
        throw Refusal(refusal);
    call.Reward(call.ApplyGoldMultiplier({.Money = report.DefenseReward}));
    return call.AnswerWithBalance<PlayerResourcesDTO>();
}

const EndpointTable table = {
    Row("GET", "/api/players/opponents", ShowOpponents),
    Row("GET", "/api/players/opponent/{player}", ShowRival),
    Row("PUT", "/api/players/opponent/reroll/{opponent}", ReplaceOpponent),
    Row("POST", "/api/battles/battle/initiate/{opponent}/{location}", StartRaid),
    Row("POST", "/api/battles/battle/continue", ContinueBattle<BattleType::Simple>),
    Row("GET", "/api/notifications/battleReports", ShowReports),
    Row("POST", "/api/battles/revenge/initiate/{battle}", StartRevenge),
    Row("POST", "/api/battles/revenge/continue", ContinueBattle<BattleType::Revenge>),
    Row("GET", "/api/battles/replay/{battle}", Replay),
    Row("PUT", "/api/battles/defensereward/collect/{battle}", CollectDefenseReward),
};

}  // namespace

}  // namespace kestrova::local_server

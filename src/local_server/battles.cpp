#include "local_server/battles.h"

#include "configuration/document/client_config.h"
#include "foundation/battle/disposition.h"
#include "foundation/json/json.h"
#include "foundation/rounding.h"
#include "foundation/shuffled_numbers.h"
#include "local_server/army.h"
#include "local_server/balance.h"
#include "local_server/battle/simulation.h"
#include "local_server/other_players.h"
#include "local_server/progress.h"
#include "local_server/settle.h"
#include "local_server/soldiers.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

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
    const Mission mission = PlanFor(call.Profile, battle.MissionId, call.Rules);
    ++next->WaveIndex;
    next->PreparingTimer = StartPreparing(call.Now);
    const Ref<SquadInfo> squad =
        FromJson<Ref<SquadInfo>>(ToJson(battle.BattleInfo->GetSquad(Camp::Attacker)));
    squad->MoneyEarned = {};  // already in CurrentReward
    next->BattleInfo = New<BattleInfo>();
    next->BattleInfo->WaveIndex = next->WaveIndex;
    next->BattleInfo->AddSquad(squad);
    PlaceOpponents(*next->BattleInfo, mission.NameKey, mission.Level,
                   MakeWaveEnemies(mission, next->WaveIndex, call.Rules));
    return next;
}

/// The healings and air strikes that the tutorial needs in this mission, since the player cannot buy them yet.
BattleConsumableActionsData LentForTutorial(const Call& call, const std::string& missionId) {
    const int index = call.Rules.GetMissionIndex(missionId);
    return {.HealingsCount = index == 1 && IsLessonLeft(call, "7_2ndBattle"),
            .AirStrikesCount = index == 0 && IsLessonLeft(call, "3-1_1stBattle")};
}

/// Whether the lesson on aid kits begins after this wave: the squad has won, and a soldier has lost a tenth of his
/// health (SoldierHealthLessThan of 7_2ndBattle in TutorialConfig.json).
bool CanLearnToHeal(const SquadInfo& squad) {
    return squad.BattleResult == BattleResult::Win &&
           std::ranges::any_of(squad.GetAliveSoldiers(),
                               [](const auto& each) { return 10 * each->Health < 9 * each->MaxHealth; });
}

/// Draws the seed of the next wave. Before the lesson on aid kits, draws again until the squad will win with a wounded
/// soldier. Otherwise many players would never see this lesson.
std::uint32_t DrawSeed(Call& call, const BattlePreparingStateDTO& battle) {
    constexpr int mostDraws = 50;
    std::uint32_t seed = call.NewRandom().Seed();
    if (battle.WaveIndex > 0 || LentForTutorial(call, battle.MissionId).HealingsCount == 0) return seed;
    for (int draws = 1; draws < mostDraws; ++draws) {
        BattleInfo rehearsal = FromJson<BattleInfo>(ToJson(*battle.BattleInfo));
        FightWave(rehearsal, call.Rules, seed);
        if (CanLearnToHeal(rehearsal.AttackerSquad())) break;
        seed = call.NewRandom().Seed();
    }
    return seed;
}

bool IsRaid(BattleType type) { return type == BattleType::Simple || type == BattleType::Revenge; }

const configuration::RankConfig& RankOf(const Call& call) {
    return call.Rules.GetRankConfig(call.Rules.GetPlayerRank(call.Player.GameRating));
}

int RatingChange(const Call& call, bool isWon, int won, int lost) {
    constexpr double percent = 0.01;
    double bonus = 0, kept = 0;
    if (const auto& vip = call.Player.VipSubscription) {
        const auto& config = call.Rules.GetVipSubscriptionConfigById(vip->Id);
        bonus = config.GameRatingBonusPercent * percent;
        kept = config.GameRatingKeepingPercent * percent;
    }
    if (isWon) return RoundToInt(won * (1 + bonus));
    return -std::min(RoundToInt(lost * (1 - kept)), call.Player.GameRating);
}

PlayerReward WaveReward(const Call& call, const BattlePreparingStateDTO& battle, bool isWon, bool isLast) {
    PlayerReward reward;
    if (isWon) {
        reward = LootOf(battle.BattleInfo->DefenderSquad());
        reward.Money = reward.Money + battle.BattleInfo->AttackerSquad().MoneyEarned;
        // The enemies carry the rest of the reward, but they can't carry a VIP subscription.
        if (isLast && !IsRaid(battle.BattleType))
            reward.VipSubscriptionId =
                RewardOf(PlanMission(battle.MissionId, call.Rules), call.Rules).VipSubscriptionId;
    }
    if (IsRaid(battle.BattleType))
        reward.GameRating = RatingChangeByAttack(call, *MakeRival(battle.MissionId, call.Rules), isWon);
    return reward;
}

PlayerReward WithBonus(const PlayerReward& reward, const Ref<PlayerRewardBonus>& bonus,
                       const PlayerReward& amount) {
    bonus->BonusAmount = New(amount);
    PlayerReward sum = Sum(reward, amount);
    sum.Metadata.RewardBonuses.push_back(bonus);
    return sum;
}

/// Adds a bonus if the reward for a won raid is below the cash that the player's rank guarantees.
PlayerReward WithRankBonus(const Call& call, const PlayerReward& won) {
    const auto& rank = RankOf(call);
    const int missing = rank.MoneyRewardBase.Virtual - won.Money.Virtual;
    if (missing <= 0) return won;
    const Ref<PlayerRankRewardBonus> bonus = New<PlayerRankRewardBonus>();
    bonus->PlayerRank = rank.Rank;
    return WithBonus(won, bonus, {.Money = {0, missing}});
}

/// Adds the reward bonuses of the squad's soldier classes. Gold bonuses are a percentage of the gold won, or of
/// `leastGold` if that is more.
PlayerReward AddClassBonuses(const PlayerReward& won, const SquadInfo& squad, int leastGold,
                             const GameConfigProvider& rules) {
    const auto share = [](int amount, double part) {
        constexpr double inaccuracy = 1e-6;
        return TruncateToInt(std::ceil(amount * part - inaccuracy));
    };
    PlayerReward reward = won;
    for (const Ref<SoldierInfo>& each : squad.AllSoldiers) {
        const auto& part = rules.GetSoldierClassConfig(each->Class).RewardBonus;
        const PlayerReward more{.Money = {share(std::max(leastGold, won.Money.Real), part.GoldBonusPercent),
                                          share(won.Money.Virtual, part.CashBonusPercent)},
                                .SkillPoints = share(won.SkillPoints, part.SkillPointsBonusPercent)};
        if (more.Money == Money{} && more.SkillPoints == 0) continue;
        const Ref<SoldierClassRewardBonus> bonus = New<SoldierClassRewardBonus>();
        bonus->SoldierClass = each->Class;
        reward = WithBonus(reward, bonus, more);
    }
    return reward;
}

/// Sometimes chooses a taunt to show after the battle, each in turn. Never in the player's first battles, and seldom
/// after he has seen each taunt twice.
std::optional<TauntName> PickTaunt(Call& call, const std::string& battleId) {
    constexpr int battlesBeforeIt = 5, percent = 20, percentOfKnown = 4;
    const auto names = EnumValues<TauntName>();
    const bool areKnown = call.Profile.TauntsCount >= 2 * int(names.size());
    // A separate generator, so that taunts don't change other random results
    Random random(HashText(battleId));
    if (call.Player.BattlesStats->AttacksCount <= battlesBeforeIt ||
        !random.CheckChanceInPercents(areKnown ? percentOfKnown : percent))
        return {};
    return names[std::size_t(ShuffledNumberAt(std::uint32_t(call.Profile.TauntsCount++), int(names.size())))];
}

}  // namespace

int RatingChangeByAttack(const Call& call, const RaidOpponentDTO& rival, bool isWon) {
    const auto& rank = RankOf(call);
    const int own = rival.PossibleReward.GameRating;
    return RatingChange(call, isWon, own > 0 ? own : rank.AttackerGameRatingWin, rank.AttackerGameRatingLost);
}
int RatingChangeByDefence(const Call& call, bool isWon) {
    const auto& rank = RankOf(call);
    return RatingChange(call, isWon, rank.DefenderGameRatingWin, rank.DefenderGameRatingLost);
}

Ref<BattlePreparingStateDTO> CurrentBattle(const Call& call, ApiErrorCode refusal) {
    if (!call.Player.BattlePreparingState) throw Refusal(refusal, "No battle waits for this player.");
    return call.Player.BattlePreparingState;
}

BattleConsumableActionsData BaseConsumables(const Call& call) {
    using enum RoomImprovementName;
    const auto count = [&](RoomImprovementName name) {
        return int(call.Improvement(name, RoomImprovementParameterName::Count));
    };
    return {.HealingsCount = count(BattleHealing),
            .ResurrectionsCount = count(BattleResurrection),
            .AirStrikesCount = count(AirStrike)};
}

AirStrikeInfo BaseAirStrike(const Call& call) {
    // At least level 1: the tutorial lends an air strike to players who have not built any.
    const auto strength =
        [&, level = std::max(1, call.Improvement(RoomImprovementName::AirStrike))](auto parameter) {
            return int(call.Rules.GetImprovementParameter(RoomImprovementName::AirStrike, parameter, level));
        };
    return {.Damage = strength(RoomImprovementParameterName::Damage),
            .DamageArea = strength(RoomImprovementParameterName::Area)};
}

Ref<QuickTimer> StartPreparing(DateTime now) {
    // The timer starts later, since the client first loads the location or plays back the previous wave. On a slow
    // device that takes minutes.
    constexpr TimeSpan before = TimeSpan::Minutes(5);
    return StartedTimer(TimeSpan::Minutes(2), now + before);
}

static Ref<SquadInfo> MakePlayerSquad(Call& call, BattleType type, const BattleConsumableActionsData& lent,
                                      const std::vector<SoldierClass>& barred) {
    if (call.Player.BattlePreparingState)  // a battle begun on another device, whose reward would be lost
        throw Refusal(ApiErrorCode::CannotInitiateBattle, "The squad waits in another battle.");
    BattleConsumableActionsData help = BaseConsumables(call);
    help.HealingsCount = std::max(help.HealingsCount, lent.HealingsCount);
    help.AirStrikesCount = std::max(help.AirStrikesCount, lent.AirStrikesCount);
    help.FriendsSoldiersHelpCount = FriendsHelpCount(call, type);
    const Ref<SquadInfo> squad =
        SquadInfo::Make(call.Player.Name, Camp::Attacker, call.Player.GameRating, call.BestLevel(), help);
    for (const Ref<SoldierDTO>& each : call.FightingSquad())
        if (std::ranges::count(barred, each->Class) == 0)
            squad->AddSoldier(ToSoldierInfo(*each, Camp::Attacker, call.Rules));
    if (squad->AllSoldiers.empty())
        throw Refusal(ApiErrorCode::CannotInitiateBattle, "Nobody in the squad is ready to fight.");
    DefaultDispositionManager().PlaceSquad(*squad);
    return squad;
}

Ref<BattlePreparingStateDTO> PrepareBattle(Call& call, BattleType type, const std::string& missionId,
                                           int wavesCount, const BattleLocationBack& place,
                                           const BattleConsumableActionsData& lent,
                                           const std::vector<SoldierClass>& barred) {
    const Ref<BattlePreparingStateDTO> battle = New<BattlePreparingStateDTO>();
    battle->BattleType = type;
    battle->MissionId = missionId;
    battle->WavesCount = wavesCount;
    battle->LocationBack = place;
    battle->PreparingTimer = StartPreparing(call.Now);
    battle->BattleInfo = New<BattleInfo>();
    battle->BattleInfo->AddSquad(MakePlayerSquad(call, type, lent, barred));
    call.Player.BattlePreparingState = battle;
    return battle;
}

void PlaceOpponents(BattleInfo& info, const std::string& name, int level,
                    const SquadInfo::Soldiers& soldiers) {
    info.PlaceSquad(SquadInfo::Make(name, Camp::Defender, 0, level), soldiers, DefaultDispositionManager());
}

Ref<BattlePreparingStateDTO> PrepareMission(Call& call, const std::string& id, BattleType type) {
    const Mission mission = PlanFor(call.Profile, id, call.Rules);
    const InitMissionConditionDTO condition = ConditionOf(mission);
    for (const SoldierClass each : condition.RequiredClasses)
        if (std::ranges::count(call.FightingSquad(), each, &SoldierDTO::Class) == 0)
            throw Refusal(ApiErrorCode::CannotInitiateBattle, "The mission wants another squad.");
    // A soldier of a forbidden class is left out, but doesn't prevent the battle: he may have just left the hospital,
    // and the client doesn't know yet that he is back in the squad.
    const Ref<BattlePreparingStateDTO> battle =
        PrepareBattle(call, type, id, mission.WavesCount, mission.Place, LentForTutorial(call, id),
                      condition.ForbiddenClasses);
    PlaceOpponents(*battle->BattleInfo, mission.NameKey, mission.Level,
                   MakeWaveEnemies(mission, 0, call.Rules));
    return battle;
}

PlayerBattleDTO SimulateWave(const Call& call, const Ref<BattleInfo>& info, Camp own, std::uint32_t seed) {
    WaveResult wave = FightWave(*info, call.Rules, seed);
    PlayerBattleDTO battle;
    battle.Id = Format("{0}-{1}", call.Player.Id, call.Profile.Draws);
    battle.SimulationInfo = New(SimulationInfo{int(seed), info, std::move(wave.Log)});
    battle.Camp = own;
    return battle;
}

/// Calculates the wave's reward and prepares the next wave. After the last wave or a defeat, gives the player the whole
/// reward and ends the battle instead.
static void FinishWave(Call& call, BattlePreparingStateDTO& battle, bool isWon, PlayerBattleDTO& answer) {
    const bool isLast = !isWon || battle.WaveIndex + 1 >= battle.WavesCount;
    const PlayerReward reward = WaveReward(call, battle, isWon, isLast);
    battle.CurrentReward = Sum(battle.CurrentReward, reward);
    if (isWon && isLast) {
        if (IsRaid(battle.BattleType)) battle.CurrentReward = WithRankBonus(call, battle.CurrentReward);
        const bool wasWonBefore =
            !IsRaid(battle.BattleType) && PlanFor(call.Profile, battle.MissionId, call.Rules).WasWonBefore;
        battle.CurrentReward = AddClassBonuses(battle.CurrentReward, battle.BattleInfo->AttackerSquad(),
                                               wasWonBefore ? 0 : 1, call.Rules);
    }
    answer.Reward = call.ApplyGoldMultiplier(reward);
    answer.TotalReward = call.ApplyGoldMultiplier(battle.CurrentReward);
    if (!isLast) {
        call.Player.BattlePreparingState = PrepareNextWave(call, battle);
        return;
    }
    call.Reward(answer.TotalReward);
    EndBattle(call, battle, isWon);
    OfferBattleBonus(call, answer.TotalReward);
    answer.Taunt = PickTaunt(call, answer.Id);
    if (IsRaid(battle.BattleType)) ReportRaid(call, battle, answer);
}

PlayerBattleDTO FightPreparedWave(Call& call, const ContinueBattleRequestDTO& request, BattleType type) {
    const Ref<BattlePreparingStateDTO> battle = CurrentBattle(call, ApiErrorCode::CannotContinueBattle);
    if (battle->BattleType != type)
        throw Refusal(ApiErrorCode::CannotContinueBattle, "Another battle waits.");
    SquadInfo& squad = battle->BattleInfo->AttackerSquad();
    ChooseTargets(squad, request);
    PlayerBattleDTO answer = SimulateWave(call, battle->BattleInfo, Camp::Attacker, DrawSeed(call, *battle));
    squad.ResetDefaultTargets();  // the next wave's enemies have the same ids
    answer.LocationBack = battle->LocationBack;
    FinishWave(call, *battle, squad.BattleResult == BattleResult::Win, answer);
    answer.Player = call.MakePlayerAnswer();
    answer.InboxNotifications = CountMessages(call);
    answer.SocialInboxNotifications = CountSocialMessages(call);
    return answer;
}

void ReturnSquad(Call& call, const SquadInfo& squad) {
    for (const Ref<SoldierInfo>& each : squad.AllSoldiers) {
        const auto& army = call.Player.Army->Soldiers;
        const auto found = std::ranges::find(army, each->Identity.Id, &SoldierDTO::Id);
        // Skip friends' soldiers, and those who have left the army during the battle.
        if (each->IsFriendSoldier() || found == army.end()) continue;
        SoldierDTO& soldier = **found;
        soldier.KillsCount = each->KillsCount;
        ++soldier.MissionsCount;
        const int end = call.Rules.GetExperience(call.Rules.GetMaxLevelForGrade(soldier.Grade));
        soldier.Experience = std::max(soldier.Experience, std::min(each->Experience, end));
        while (soldier.Level < call.Rules.GetLevel(soldier.Experience)) RaiseLevel(call, soldier);
        if (each->IsDead) Wound(call, soldier, each->FatalWound);
    }
}

void EndBattle(Call& call, const BattlePreparingStateDTO& battle, bool isWon) {
    using End = void (*)(Call&, const BattlePreparingStateDTO&, bool);
    constexpr std::pair<BattleType, End> ends[] = {
        {BattleType::CampaignMission, EndCampaignMission},
        {BattleType::FarmMission, EndFarmMission},
        {BattleType::BossMission, EndBossMission},
        {BattleType::DailyBossMission, EndDailyBossMission},
        {BattleType::LadderMission, EndLadderMission},
        {BattleType::VipCampaignMission, EndVipCampaignMission},
        {BattleType::Simple, EndRaid},
        {BattleType::Revenge, EndRaid},
    };
    call.Player.BattlePreparingState = nullptr;
    ReturnSquad(call, battle.BattleInfo->AttackerSquad());
    RenewSupplyVideos(call);
    AdRewardsDTO& adverts = *call.Player.AdRewards;
    adverts.AvailableAdTickets = std::max(
        adverts.AvailableAdTickets, std::min(adverts.AvailableAdTickets + call.Rules.GetAdTicketsForBattle(),
                                             call.Rules.GetAdTicketsDayLimit()));
    BattlesStatsDTO& stats = *call.Player.BattlesStats;
    ++stats.AttacksCount;
    stats.BattlesWon += isWon;
    if (battle.BattleType != BattleType::BossMission) call.Player.BossProgress->AttacksWonCounter += isWon;
    // A battle that the player leaves changes no missions, even if he has won a wave.
    const bool isLeft = !isWon && battle.BattleInfo->AttackerSquad().BattleResult != BattleResult::Lost;
    for (const auto& [type, end] : ends)
        if (type == battle.BattleType && !isLeft) end(call, battle, isWon);
    Settle(call);  // makes new missions available at once
    RenewLadders(call);
}

}  // namespace kestrova::local_server

#include "local_server/balance.h"
#include "local_server/endpoint.h"
#include "local_server/other_players.h"
#include "local_server/progress.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

constexpr int participantsCount = 30;
using Groups = std::vector<std::pair<int, PlayerReward>>;

/// The ladder's reward groups: the last place of each group and its reward. They do not change while the ladder runs.
Groups RewardGroups(const Call& call, const LadderOpponentDTO& ladder) {
    const int level = PlanMission(ladder.LadderId, call.Rules).Level;
    const double size = ladder.Name == "Ladder3" ? 2 : ladder.Name == "Ladder2" ? 1.5 : 1;
    const auto reward = [&](int gold, int stars) {
        PlayerReward made;
        made.Money.Real = int(size * gold);
        made.SkillPoints = int(size * stars);
        made.SoldierXP = 2 * made.SkillPoints * level;
        return made;
    };
    return {{1, reward(100, 150)}, {4, reward(60, 100)}, {10, reward(25, 60)}, {20, reward(10, 30)}};
}

/// The ladder's leaderboard: all participants with their number of battles, the highest number first.
std::vector<LadderParticipantStats> Standings(const Call& call, const LadderOpponentDTO& ladder) {
    std::vector<LadderParticipantStats> all;
    Random random(HashText(ladder.LadderId));
    const double share =
        1 - ladder.Timer->RemainingTime(call.Now).TotalSeconds() / ladder.Timer->Duration.TotalSeconds();
    for (int number = 1; number <= participantsCount; ++number) {
        constexpr int mostBattles = 100;
        // Few armies fight often. Otherwise players who have half an hour a day would never win a prize.
        const int atTheEnd = 1 + random.Range(0, mostBattles) * random.Range(0, mostBattles) / mostBattles;
        all.push_back(
            {.PlayerId = Format("{0}-{1}", ladder.LadderId, number),
             .PlayerName = ArmyName(HashText(ladder.LadderId) + std::uint32_t(number), call.Player.Name),
             .LadderBattlesCount = int(std::clamp(share, 0.0, 1.0) * atTheEnd),
             .LadderLevel = ladder.Level});
    }
    all.push_back({.PlayerId = call.Player.Id,
                   .PlayerName = call.Player.Name,
                   .LadderBattlesCount = ladder.BattlesCount,
                   .LadderLevel = ladder.Level});
    std::ranges::stable_sort(all, std::greater(), &LadderParticipantStats::LadderBattlesCount);
    return all;
}

Ref<LadderOpponentDTO> FindLadder(const Call& call, std::string_view id, ApiErrorCode refusal) {
    for (const Ref<LadderOpponentDTO>& each : *call.Player.LadderProgress->Missions)
        if (each->LadderId == id) return each;
    throw Refusal(refusal, "There is no such ladder.");
}

/// Chooses the enemies of a ladder's next battle: from `turn` on, the first who are not those of another ladder's next
/// battle.
Mission PlanBattle(Call& call, int turn, const std::string& level) {
    LadderProgressDTO& progress = *call.Player.LadderProgress;
    const auto isTaken = [&](const Mission& mission) {
        return std::ranges::any_of(*progress.Missions,
                                   [&](const auto& each) { return each->Mission->Name == mission.NameKey; });
    };
    while (true) {
        const std::string id = Format("LadderMission_{0}_{1}_{2}", ++progress.MissionsVersion, turn++, level);
        if (const Mission mission = PlanMission(id, call.Rules); !isTaken(mission)) return mission;
    }
}

void SendResult(Call& call, const LadderOpponentDTO& ladder) {
    if (ladder.BattlesCount == 0) return;
    const auto standings = Standings(call, ladder);
    const Ref<LadderResultNotificationDTO> result = New<LadderResultNotificationDTO>();
    result->LadderName = ladder.Name;
    result->LadderLevel = ladder.Level;
    result->LadderPosition =
        1 + int(std::ranges::find(standings, call.Player.Id, &LadderParticipantStats::PlayerId) -
                standings.begin());
    result->LadderFinishedAt = ladder.Timer->CompleteTime();
    result->AwardedGroupIndex = -1;
    int index = 0;
    for (const auto& [lastPlace, reward] : RewardGroups(call, ladder)) {
        if (result->LadderPosition <= lastPlace) {
            result->AwardedGroupIndex = index;
            result->LadderReward = reward;
            break;
        }
        ++index;
    }
    call.AddToInbox(result);
}

}  // namespace

/// When the ladders have ended, starts three new ones, the easiest first, and sends the results of the old ladders to
/// the inbox. The ladder in which the player fought most stays visible for a while. Call this only when the answer
/// contains all of the player's data: until then the client requests the leaderboards of the old ladders.
void RenewLadders(Call& call) {
    constexpr TimeSpan duration = TimeSpan::Days(3), visibleAfterwards = TimeSpan::Hours(12);
    constexpr int count = 3;
    LadderProgressDTO& progress = *call.Player.LadderProgress;
    progress.IsInitialized = IsUnlocked(call, MissionType::Ladder);
    const bool isRunning =
        !progress.Missions->empty() && !progress.Missions->front()->Timer->IsCompleted(call.Now);
    // A ladder battle that was begun in time still counts, so the ladders are only replaced after it.
    const auto& battle = call.Player.BattlePreparingState;
    const bool isFought = battle && battle->BattleType == BattleType::LadderMission;
    if (!progress.IsInitialized || isRunning || isFought) return;
    const auto before = std::exchange(*progress.Missions, {});
    Ref<LadderOpponentDTO> busiest;
    for (const Ref<LadderOpponentDTO>& each : before) {
        if (each->Timer->CompleteTime() != before.front()->Timer->CompleteTime())
            continue;  // an older ladder: its result was sent before
        SendResult(call, *each);
        if (each->BattlesCount > (busiest ? busiest->BattlesCount : 0)) busiest = each;
    }

    for (int number = 0; number < count; ++number) {
        // Begins with the enemies whom the player would have met next in the old ladder, so that he doesn't meet the
        // last ones again.
        const int turn =
            number < int(before.size()) ? TurnOf(before[std::size_t(number)]->Mission->Id) : number;
        const Mission mission =
            PlanBattle(call, turn, std::to_string(LevelFor(call, DifficultyOf(number, count))));
        const Ref<LadderOpponentDTO> ladder = New<LadderOpponentDTO>();
        ladder->Mission = Summarize(mission, call.Rules);
        ladder->LadderId = mission.Id;  // battles use it as their mission's id
        ladder->Name = Format("Ladder{0}", number + 1);
        ladder->Level = ladder->Mission->Level + 1;  // as the briefing shows it
        ladder->RequiredStartRank = PlayerRank::Private;
        ladder->Timer = StartedTimer(duration, call.Now);
        ladder->VisibilityTimeout = visibleAfterwards;
        progress.Missions->push_back(ladder);
    }
    if (busiest && busiest->Timer->CompleteTime() + visibleAfterwards > call.Now)
        progress.Missions->push_back(busiest);
}

void EndLadderMission(Call& call, const BattlePreparingStateDTO& battle, bool) {
    for (const Ref<LadderOpponentDTO>& each : *call.Player.LadderProgress->Missions)
        if (each->LadderId == battle.MissionId) {
            ++each->BattlesCount;
            // The league keeps its id and its level.
            const std::string level = each->LadderId.substr(each->LadderId.rfind('_') + 1);
            each->Mission = Summarize(PlanBattle(call, TurnOf(each->Mission->Id), level), call.Rules);
        }
}

namespace {

/// The location of ladder battles: a carrier, which is decorated in February and December.
BattleLocationName LadderLocation(DateTime now) {
    constexpr int february = 2, december = 12;
    switch (now.Split().Month) {
        case february: return BattleLocationName::MultiwaveHelicarrierSpringFestival;
        case december: return BattleLocationName::MultiwaveHelicarrierChristmas;
        default: return BattleLocationName::MultiwaveHelicarrier;
    }
}

Ref<BattlePreparingStateDTO> Start(Call& call, std::string id) {
    const Ref<LadderOpponentDTO> ladder = FindLadder(call, id, ApiErrorCode::CannotInitiateBattle);
    if (ladder->Timer->IsCompleted(call.Now))
        throw Refusal(ApiErrorCode::CannotInitiateBattle, "The ladder is over.");
    if (call.Rules.GetPlayerRank(call.Player.GameRating) < ladder->RequiredStartRank)
        throw Refusal(ApiErrorCode::CannotInitiateBattle, "The rank is too low.");
    const Ref<BattlePreparingStateDTO> battle = PrepareMission(call, id, BattleType::LadderMission);
    // Chosen by the month in which the battle starts, even if it ends in the next one.
    battle->LocationBack.LocationName = LadderLocation(call.Now);
    return battle;
}

LadderLeaderboard ShowLeaderboard(Call& call, std::string id) {
    const Ref<LadderOpponentDTO> ladder = FindLadder(call, id, ApiErrorCode::CannotReturnLeaderboard);
    return {.Rank = call.Rules.GetPlayerRank(call.Player.GameRating),
            .LadderRewardGroups = RewardGroups(call, *ladder),
            .Leaderboard = Standings(call, *ladder)};
}

const EndpointTable table = {
    Row("POST", "/api/battles/ladder/initiate/{ladder}", Start),
    Row("POST", "/api/battles/ladder/continue", ContinueBattle<BattleType::LadderMission>),
    Row("GET", "/api/leaderboards/ladder/{ladder}", ShowLeaderboard),
};

}  // namespace

}  // namespace kestrova::local_server

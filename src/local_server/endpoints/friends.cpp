#include "configuration/document/client_config.h"
#include "foundation/battle/disposition.h"
#include "local_server/battles.h"
#include "local_server/endpoint.h"
#include "local_server/networks.h"
#include "local_server/other_players.h"
#include "local_server/soldiers.h"

namespace kestrova::local_server {

using namespace networking;

std::string FriendIn(const Call& call, const Network& network, std::size_t friendNumber) {
    const auto* friends = call.Profile.SocialFriends.Find(network.Name);
    const bool isThere = IsConnected(call.Player, network) && friends && friendNumber < friends->size();
    return isThere ? (*friends)[friendNumber] : "";
}

bool IsFriendInAny(const Call& call, std::span<const Network* const> these, std::size_t friendNumber) {
    return std::ranges::any_of(
        these, [&](const Network* each) { return !FriendIn(call, *each, friendNumber).empty(); });
}

namespace {

std::size_t FindFriend(std::string_view id, ApiErrorCode refusal) {
    const auto found = std::ranges::find(Friends(), id, &Friend::Id);
    if (found == Friends().end()) throw Refusal(refusal);
    return std::size_t(found - Friends().begin());
}

std::vector<Ref<SoldierDTO>> ArmyOf(const Call& call, const Friend& each) {
    return MakeArmy(each.Id, each.Level, SquadInfo::SoldiersLimit, call.Rules);
}

Ref<PlayerStatsDTO> Describe(const Call& call, std::size_t number) {
    const Friend& each = Friends()[number];
    const Ref<PlayerStatsDTO> stats = New(StatsOf(each.Id, each.GameRating));
    stats->FacebookId = FriendIn(call, facebook, number);
    stats->VkId = FriendIn(call, vk, number);
    stats->GameCenterId = FriendIn(call, gameCenter, number);
    stats->GoogleId = FriendIn(call, google, number);
    stats->AppleId = FriendIn(call, apple, number);
    const auto& missions = call.Rules.CampaignsConfig().at(0).StagesConfig.at(1).Missions;
    stats->CampaignMissionId = missions[number % missions.size()];
    return stats;
}

std::vector<Ref<PlayerStatsDTO>> ShowStats(Call& call) {
    std::vector<Ref<PlayerStatsDTO>> all;
    for (std::size_t number = 0; number < Friends().size(); ++number) all.push_back(Describe(call, number));
    return all;
}

/// The soldiers of a friend or of a rival on a leaderboard.
FriendSoldiersDTO ShowArmy(Call& call, std::string id) {
    if (id.starts_with("Rival_")) return {.Soldiers = MakeRival(id, call.Rules)->Soldiers};
    return {.Soldiers = ArmyOf(call, Friends()[FindFriend(id, ApiErrorCode::FriendArmyNotFound)])};
}

/// Whether the friend can help again: each friend needs a pause after his last help.
bool CanHelpAgain(const Call& call, const std::string& friendId) {
    const DateTime* last = call.Profile.FriendsHelp.Find(friendId);
    return !last || *last + call.Visit.Realm.Document->SocialConfig->FriendSoldierHelpInterval <= call.Now;
}

/// The networks whose friends the query asks for: "requiredConnections=0,2" means numbers 0 and 2.
std::vector<const Network*> AskedNetworks(const std::string& query) {
    const std::string numbers = "," + query.substr(query.find('=') + 1) + ",";
    std::vector<const Network*> asked(std::begin(networks), std::end(networks));
    std::erase_if(asked, [&](const Network* each) {
        return numbers.find("," + std::to_string(each->Number) + ",") == std::string::npos;
    });
    return asked;
}

std::vector<Ref<FriendSoldierHelpDTO>> ShowHelp(Call& call) {
    const std::vector<const Network*> asked = AskedNetworks(DecodeUrl(call.Visit.Question.Query));
    std::vector<Ref<FriendSoldierHelpDTO>> offers;
    for (std::size_t number = 0; number < Friends().size(); ++number) {
        const Friend& helper = Friends()[number];
        if (!IsFriendInAny(call, asked, number) || !CanHelpAgain(call, helper.Id)) continue;
        const Ref<PlayerStatsDTO> stats = Describe(call, number);
        const Ref<FriendSoldierHelpDTO> offer = New<FriendSoldierHelpDTO>();
        offer->FriendId = helper.Id;
        offer->FriendFacebookId = stats->FacebookId;
        offer->FriendVkId = stats->VkId;
        offer->FriendGameCenterId = stats->GameCenterId;
        offer->FriendGoogleId = stats->GoogleId;
        offer->FriendAppleId = stats->AppleId;
        offer->FriendSoldier = New(AbstractSoldierDTO(*ArmyOf(call, helper).front()));
        offers.push_back(offer);
    }
    std::ranges::stable_sort(offers, std::greater(),
                             [](const auto& each) { return each->FriendSoldier->Level; });
    return offers;
}

Ref<SoldierInfo> UseHelp(Call& call, std::string friendId, int soldierId) {
    constexpr ApiErrorCode refusal = ApiErrorCode::CannotUseFriendSoldierHelp;
    const std::size_t number = FindFriend(friendId, refusal);
    SquadInfo& squad = CurrentBattle(call, refusal)->BattleInfo->AttackerSquad();
    const auto army = ArmyOf(call, Friends()[number]);
    const auto lent = std::ranges::find_if(army, [&](const auto& each) { return each->Id == soldierId; });
    if (!IsFriendInAny(call, networks, number) || lent == army.end() || !CanHelpAgain(call, friendId) ||
        !squad.FriendsSoldiersHelpAction.CanConsume() ||
        int(squad.GetAliveSoldiers().size()) >= SquadInfo::SoldiersLimit)
        throw Refusal(refusal);
    squad.FriendsSoldiersHelpAction.Consume();
    call.Profile.FriendsHelp[friendId] = call.Now;
    const Ref<SoldierInfo> soldier = ToSoldierInfo(**lent, squad.Camp, call.Rules);
    const Ref<PlayerStatsDTO> stats = Describe(call, number);
    soldier->Identity = squad.GetNextFriendSoldierId();
    soldier->FriendSoldierHelp = New(FriendSoldierHelpInfo{.FriendFacebookId = stats->FacebookId,
                                                           .FriendVkId = stats->VkId,
                                                           .FriendGoogleId = stats->GoogleId,
                                                           .FriendGameCenterId = stats->GameCenterId,
                                                           .SoldierId = soldierId});
    squad.AddOrReplaceSoldier(soldier, DefaultDispositionManager());
    return soldier;
}

LeaderboardsDTO ShowLeaderboards(Call& call) {
    constexpr int placesCount = 50, bestRating = 9'000;
    const Ref<PlayerStatsDTO> own = New<PlayerStatsDTO>();
    own->PlayerId = call.Player.Id;
    own->PlayerName = call.Player.Name;
    own->Country = call.Player.Country;
    own->GameRating = call.Player.GameRating;
    own->BattlesWon = call.Player.BattlesStats->BattlesWon;
    own->CampaignMissionId = call.Player.CampaignProgress->MissionId;
    const auto board = [&](const char* name, int best, int worst = 0) {
        std::vector<Ref<PlayerStatsDTO>> players{own};
        for (int place = 0; place < placesCount; ++place) {
            const int rating = best - (best - worst) * place / placesCount;
            const int number = int(HashText(name) % 1'000) + place;
            players.push_back(New(StatsOf(RivalId(number, rating, 1 + rating / 100), rating)));
            players.back()->PlayerName = ArmyName(std::uint32_t(number), own->PlayerName);
        }
        std::ranges::stable_sort(players, std::greater(), [](const auto& each) { return each->GameRating; });
        return players;
    };
    const auto rank = call.Rules.GetPlayerRankData(call.Rules.GetPlayerRank(own->GameRating));
    const int bestOfRank = IsLast(rank.Rank) ? bestRating : rank.GameRatingMax;  // the last rank has no limit
    LeaderboardsDTO boards{.GlobalLeaderboard = board("Global", bestRating),
                           .RankLeaderboard = board("Rank", bestOfRank, rank.GameRatingMin),
                           .LocalLeaderboard = board("Local", 4'000)};
    for (const Ref<PlayerStatsDTO>& each : boards.LocalLeaderboard) each->Country = call.Player.Country;
    return boards;
}

PlayerResourcesDTO JoinGroup(Call& call, const Network& network, const std::string& group) {
    const auto& config = *call.Visit.Realm.Document->SocialConfig;
    const auto& known = &network == &vk ? config.VkGroupsToJoin : config.FacebookGroupsToJoin;
    const Ref<SocialConnectionDTO> connection = (*call.Player.SocialConnections).*network.Connection;
    if (!IsConnected(call.Player, network) || std::ranges::count(known, group) == 0 ||
        std::ranges::count(connection->Groups, group) > 0)
        throw Refusal(ApiErrorCode::CannotJoinGroup);
    connection->Groups.push_back(group);
    call.Reward(call.ApplyGoldMultiplier({.Money = config.GroupJoinReward}));
    return call.AnswerWithBalance<PlayerResourcesDTO>();
}
PlayerResourcesDTO JoinVkGroup(Call& call, std::string group) { return JoinGroup(call, vk, group); }
PlayerResourcesDTO JoinFacebookGroup(Call& call, std::string group) {
    return JoinGroup(call, facebook, group);
}

const EndpointTable table = {
    Row("GET", "/api/social/friends/stats", ShowStats),
    Row("GET", "/api/social/friends/{player}", ShowArmy),
    Row("GET", "/api/battles/friends/soldiershelp", ShowHelp),
    Row("PUT", "/api/battles/friends/soldierhelp/{player}/{soldier}", UseHelp),
    Row("GET", "/api/leaderboards/get", ShowLeaderboards),
    Row("PUT", "/api/social/joinVkGroup/{group}", JoinVkGroup),
    Row("PUT", "/api/social/joinFacebookGroup/{group}", JoinFacebookGroup),
};

}  // namespace

}  // namespace kestrova::local_server

#include "local_server/other_players.h"

#include "configuration/document/mission_config.h"
#include "foundation/collections.h"
#include "foundation/format.h"
#include "foundation/shuffled_numbers.h"
#include "local_server/call.h"
#include "local_server/soldiers.h"

#include <charconv>

namespace kestrova::local_server {

using namespace networking;

namespace {

/// All numbers in an id, from left to right.
std::vector<int> NumbersIn(std::string_view id) {
    std::vector<int> numbers;
    const char* end = id.data() + id.size();
    for (const char* place = id.data(); place < end;) {
        int number = 0;
        const auto [stop, error] = std::from_chars(place, end, number);
        if (error == std::errc()) numbers.push_back(number);
        place = error == std::errc() ? stop : place + 1;
    }
    return numbers;
}

}  // namespace

std::string ArmyName(std::uint32_t number, std::string_view taken) {
    static constexpr std::array first = {"Iron", "Red",  "Silent", "Mad",  "Lost",
                                         "Grey", "Wild", "Last",   "Cold", "Night"};
    static constexpr std::array second = {"Wolves", "Foxes", "Crew",   "Ravens", "Guard",
                                          "Boots",  "Owls",  "Riders", "Bears"};
    const auto name = std::size_t(ShuffledNumberAt(number, int(first.size() * second.size())));
    const std::string own = Format("{0} {1}", first[name % first.size()], second[name / first.size()]);
    return own == taken ? "Lucky Dogs" : own;
}

std::vector<Ref<SoldierDTO>> MakeRandomArmy(std::string_view personId, int level, int count,
                                            const GameConfigProvider& rules) {
    Random random(HashText(personId));
    std::vector<Ref<SoldierDTO>> army;
    for (int id = 1; id <= count; ++id) {
        const SoldierClass drawn = *SelectRandom(GetPlayerRegularSoldierClasses(), random);
        const int own = std::clamp(level + random.Range(-1, 2), 1, rules.MaxSoldierLevel());
        army.push_back(MakeRandomSoldier(drawn, SoldierGrade::Common, own, id, random, rules));
        army.back()->IsFighter = true;
        army.back()->FightingSquadIndex = id - 1;
    }
    return army;
}

std::string RivalId(int number, int gameRating, int level, int prize) {
    const std::string id = Format("Rival_{0}_{1}_{2}", number, gameRating, level);
    return prize == 0 ? id : Format("{0}_{1}", id, prize);
}

Ref<RaidOpponentDTO> MakeRival(const std::string& id, const GameConfigProvider& rules) {
    std::vector<int> numbers = NumbersIn(id);
    if (numbers.size() == 3) numbers.push_back(0);
    if (numbers.size() != 4 || id != RivalId(numbers[0], numbers[1], numbers[2], numbers[3]))
        throw Refusal(ApiErrorCode::OpponentNotFound);
    const int rating = numbers[1], level = std::clamp(numbers[2], 1, rules.MaxSoldierLevel());
    const Ref<RaidOpponentDTO> rival = New<RaidOpponentDTO>();
    rival->Id = id;
    rival->Name = ArmyName(std::uint32_t(numbers[0]));
    rival->GameRating = rating;
    rival->Soldiers =
        MakeRandomArmy(id, level, std::clamp(2 + level / 3, 2, rules.FightingSquadLimit()), rules);
    const auto& rank = rules.GetRankConfig(rules.GetPlayerRank(rating));
    rival->PossibleReward.Money = rank.MoneyRewardBase;
    rival->PossibleReward.SkillPoints = 5 + level / 3;
    rival->PossibleReward.GameRating = numbers[3];
    constexpr std::uint32_t oneInSoMany = 7;
    rival->HasShield =
        HashText(id + "/shield") % oneInSoMany == 0;  // as if another player had just raided him
    return rival;
}

const std::vector<Friend>& Friends() {
    static const std::vector<Friend> friends = [] {
        std::vector<Friend> made;
        for (int number = 1; number <= 8; ++number)
            made.push_back({.Id = "Friend" + std::to_string(number),
                            .Level = 3 * number,
                            .GameRating = 40 * number * number});
        return made;
    }();
    return friends;
}

PlayerStatsDTO StatsOf(const std::string& personId, int gameRating) {
    static constexpr std::array countries = {"DE", "FR", "US", "GB", "JP", "BR", "PL", "IT"};
    PlayerStatsDTO stats;
    stats.PlayerId = personId;
    stats.PlayerName = ArmyName(std::uint32_t(NumbersIn(personId).at(0)));
    stats.Country = countries[HashText(personId) / 7 % countries.size()];
    stats.BattlesWon = gameRating / 8;
    stats.GameRating = gameRating;
    return stats;
}

}  // namespace kestrova::local_server

#include "local_server/other_players.h"

#include "configuration/authored_file.h"
#include "configuration/document/mission_config.h"
#include "foundation/collections.h"
#include "foundation/constants.h"
#include "foundation/format.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/json/register_record.h"
#include "foundation/rounding.h"
#include "foundation/shuffled_numbers.h"
#include "local_server/call.h"
#include "local_server/mission_design.h"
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

/// What the second word of an army's name tells about its soldiers.
struct ArmyKind {
    RECORD(ArmyKind)
    FIELD(std::string, Idea)                   // for designers: how they fight, and who beats them
    FIELD(std::vector<EnemyDesign>, Soldiers)  // the last is repeated until the army is complete
    /// How many levels stronger the soldiers are than their level says, in an army of level 6 and of level 30, so that all
    /// kinds win equally often.
    FIELD(std::vector<double>, Levels)
    /// The leaders of strong armies, by the first word of the army's name.
    FIELD((Dictionary<std::string, SoldierClass>), Heroes)
};

/// The words of all armies' names: assets/configuration/Armies.json.
struct ArmyWords {
    RECORD(ArmyWords)
    FIELD((Dictionary<std::string, SkillName>), First)  // each with a card that all soldiers of the army have
    FIELD((Dictionary<std::string, ArmyKind>), Second)

    static const ArmyWords& Get();
};

/// Throws FormatError for mistakes with which the server would crash, or look for the next rival for ever.
ArmyWords Checked(ArmyWords words) {
    constexpr std::size_t fewest = 6;  // the names of five rivals and the next one share no word
    if (std::min(words.First.size(), words.Second.size()) < fewest)
        throw FormatError("configuration/Armies.json has too few words");
    constexpr std::size_t cards = Constants::SoldierActiveSlotsCount - 1;  // the first word adds one
    const auto isArmed = [](const EnemyDesign& each) {
        return each.Cards.size() >= cards && IsWeapon(each.Cards.front());
    };
    for (const auto& [word, kind] : words.Second) {
        if (kind.Soldiers.empty() || !std::ranges::all_of(kind.Soldiers, isArmed) || kind.Levels.size() != 2)
            throw FormatError("configuration/Armies.json lacks soldiers, weapons, cards or levels of " +
                              word);
        for (const auto& [first, hero] : kind.Heroes)
            if (!words.First.Contains(first) || !IsLegendarySoldier(hero))
                throw FormatError("configuration/Armies.json has a wrong hero of " + word + ": " + first);
    }
    return words;
}

const ArmyWords& ArmyWords::Get() {
    static const auto words = Checked(configuration::ReadAuthored<ArmyWords>("Armies"));
    return words;
}

/// An army's name, with what its words mean.
struct ArmyPlan {
    int FirstIndex;
    const std::pair<std::string, SkillName>& First;
    const std::pair<std::string, ArmyKind>& Second;
};

ArmyPlan PlanArmy(std::uint32_t number) {
    const ArmyWords& words = ArmyWords::Get();
    const int count = int(words.First.size());
    const int name = ShuffledNumberAt(number, count * int(words.Second.size()));
    return {name % count, words.First.begin()[name % count], words.Second.begin()[name / count]};
}

/// The number from which the person's army has its name.
std::uint32_t ArmyNumber(std::string_view personId) { return std::uint32_t(NumbersIn(personId).at(0)); }

Ref<SoldierDTO> MakeHero(SoldierClass hero, int level, Random& random, const GameConfigProvider& rules) {
    EnemyDesign plan{.Class = hero};
    for (const auto& each : rules.GetSoldierClassConfig(hero).InitialSkills) plan.Cards.push_back(each.Skill);
    const Ref<SoldierDTO> made = MakeEnemy(plan, level, 1, random, rules);
    const configuration::SoldierProfile legend = rules.GenerateCustomLegendarySoldierProfile(hero, level, 0);
    made->FullName = legend.FullName;
    made->Grade = legend.InitialStats.Grade;
    return made;
}

}  // namespace

REGISTER_RECORD(ArmyKind)
REGISTER_RECORD(ArmyWords)

std::string ArmyName(std::uint32_t number, std::string_view taken) {
    const ArmyPlan plan = PlanArmy(number);
    const std::string own = Format("{0} {1}", plan.First.first, plan.Second.first);
    return own == taken ? "Lucky Dogs" : own;
}

bool AreAlike(std::string_view personId, std::string_view otherId) {
    const ArmyPlan army = PlanArmy(ArmyNumber(personId)), other = PlanArmy(ArmyNumber(otherId));
    return army.First.first == other.First.first || army.Second.first == other.Second.first;
}

std::vector<Ref<SoldierDTO>> MakeArmy(std::string_view personId, int level, int count,
                                      const GameConfigProvider& rules) {
    constexpr int heroesFrom = 14, low = 6, high = 30;
    const std::uint32_t number = ArmyNumber(personId);
    const ArmyPlan plan = PlanArmy(number);
    const ArmyKind& kind = plan.Second.second;
    const double stronger = std::lerp(kind.Levels.at(0), kind.Levels.at(1),
                                      std::clamp(double(level - low) / (high - low), 0.0, 1.0));
    const auto toLevel = [&](double value) {
        return std::clamp(RoundToInt(value), 1, rules.MaxSoldierLevel());
    };
    Random random(HashText(ArmyName(number)));  // so that the same people come again
    std::vector<Ref<SoldierDTO>> army;
    for (int id = 1; id <= count; ++id) {
        EnemyDesign soldier = kind.Soldiers[std::min(std::size_t(id), kind.Soldiers.size()) - 1];
        // After the weapon and the kind's typical ability, which soldiers of low levels have, too.
        soldier.Cards.insert(soldier.Cards.begin() + 2, plan.First.second);
        soldier.Cards.resize(std::size_t(1 + AbilitiesCount(level, rules)));
        // A whole squad would shoot at a lone woman.
        if (count == 1 && soldier.Class == SoldierClass::ScoutGirl) soldier.Class = SoldierClass::Scout;
        const bool leads = id == 1;  // with the highest level, and a hat of his own
        const double own = level + (leads ? 1 : random.Range(-1.0, 1.0));
        army.push_back(MakeEnemy(soldier, toLevel(own + stronger), id, random, rules));
        army.back()->Level = toLevel(own);
        army.back()->Experience = rules.GetExperience(toLevel(own));
        // All soldiers of a class wear the same hat, except the leader.
        army.back()->Genome.HatId = plan.FirstIndex + (leads ? 1 : 0);
    }
    if (const SoldierClass* const hero = kind.Heroes.Find(plan.First.first); hero && level >= heroesFrom)
        army.front() = MakeHero(*hero, 4 * level / 5, random, rules);
    for (const Ref<SoldierDTO>& each : army) {
        each->IsFighter = true;
        each->FightingSquadIndex = each->Id - 1;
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
    const int count = std::min({level, 2 + level / 3, rules.FightingSquadLimit()});
    rival->Soldiers = MakeArmy(id, level, count, rules);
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
    stats.PlayerName = ArmyName(ArmyNumber(personId));
    stats.Country = countries[HashText(personId) / 7 % countries.size()];
    stats.BattlesWon = gameRating / 8;
    stats.GameRating = gameRating;
    return stats;
}

}  // namespace kestrova::local_server

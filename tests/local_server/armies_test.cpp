#include "foundation/battle/disposition.h"
#include "foundation/collections.h"
#include "foundation/game/soldier_classes.h"
#include "local_server/balance.h"
#include "local_server/battle/simulation.h"
#include "local_server/other_players.h"
#include "local_server/soldiers.h"
#include "tests/local_server/direct_client.h"
#include "tests/local_server/stored_player.h"

#include <gmock/gmock.h>

#include <set>

namespace kestrova::local_server {
namespace {

using namespace networking;
using enum SoldierClass;

/// The number of names in Armies.json. After the last, the first one comes again.
int NamesCount() {
    static int count = 1;
    while (ArmyName(std::uint32_t(count)) != ArmyName(0)) ++count;
    return count;
}

std::string IdOf(int number) { return RivalId(number, 100, 1); }

std::pair<std::string, std::string> WordsOf(const std::string& name) {
    const std::size_t space = name.find(' ');
    return {name.substr(0, space), name.substr(space + 1)};
}

/// Victories of 100 over the armies with this second word, by squads of one class. Without a class, by mixed squads.
int CountVictories(const std::string& word, int level, std::optional<SoldierClass> soldierClass) {
    const GameConfigProvider rules = DirectClient::Rules();
    const DefaultDispositionManager places;
    constexpr int fights = 8;
    int won = 0, fought = 0;
    for (int number = 0; number < NamesCount(); ++number) {
        if (WordsOf(ArmyName(std::uint32_t(number))).second != word) continue;
        for (int fight = 0; fight < fights; ++fight, ++fought) {
            Random random{std::uint32_t(fights * number + fight)};
            SquadInfo::Soldiers own, rivals;
            const Ref<RaidOpponentDTO> rival = MakeRival(RivalId(number, 100, level), rules);
            for (const Ref<SoldierDTO>& each : rival->Soldiers) {
                rivals.push_back(ToSoldierInfo(*each, Camp::Defender, rules));
                const SoldierClass any = *SelectRandom(GetPlayerRegularSoldierClasses(), random);
                own.push_back(
                    ToSoldierInfo(*MakeRandomSoldier(soldierClass.value_or(any), SoldierGrade::Common, level,
                                                     each->Id, random, rules),
                                  Camp::Attacker, rules));
            }
            BattleInfo info;
            info.PlaceSquad(SquadInfo::Make("", Camp::Attacker, 0, 0), own, places);
            info.PlaceSquad(SquadInfo::Make("", Camp::Defender, 0, 0), rivals, places);
            won += FightWave(info, rules, random.Seed()).Winner == Camp::Attacker;
        }
    }
    return 100 * won / fought;
}

/// Prints the victories over all armies. Change `Levels` in Armies.json if some are too strong or too weak.
TEST(Armies, AreBeatenBestByTheClassThatTheirLookSuggests) {
    constexpr SoldierClass classes[] = {Scout, Sniper, Commando};
    const Dictionary<std::string, SoldierClass> answers = {
        {"Owls", Scout},     {"Ravens", Scout},    {"Boots", Scout},    {"Bears", Sniper},   {"Crew", Sniper},
        {"Turtles", Sniper}, {"Hounds", Commando}, {"Foxes", Commando}, {"Bikers", Commando}};
    for (int number = 0; number < NamesCount(); ++number) {
        const std::string word = WordsOf(ArmyName(std::uint32_t(number))).second;
        ASSERT_TRUE(answers.Contains(word)) << "Which class beats the " << word << "? Add it to `answers`.";
    }
    constexpr std::array levels = {6, 12, 20, 30};
    fmt::print("{:10}{:>10}{:>10}{:>10}{:>10}\n", "", "Scout", "Sniper", "Commando", "mixed");
    for (const auto& [word, answer] : answers) {
        int mixed = 0, right = 0, wrong = 0;
        for (const int level : levels) {
            const int usual = CountVictories(word, level, {});
            EXPECT_THAT(usual, testing::AllOf(testing::Ge(25), testing::Le(80))) << word << " " << level;
            mixed += usual;
            fmt::print("{:7}{:3}", word, level);
            for (const SoldierClass each : classes) {
                const int victories = CountVictories(word, level, each);
                (each == answer ? right : wrong) += victories;
                fmt::print("{:10}", victories);
            }
            fmt::print("{:10}\n", usual);
        }
        constexpr int worth = 12 * int(levels.size());
        EXPECT_GT(right, mixed + worth) << word;
        EXPECT_GT(right, wrong / 2 + worth) << word;
    }
}

/// The tutorial leaves the player with two soldiers.
TEST(Armies, MostlyLoseTheFirstRaidsOfTwoRecruits) {
    const GameConfigProvider rules = DirectClient::Rules();
    DirectClient newcomer(StartPreset::Army);
    int won = 0, all = 0;
    for (std::uint32_t week = 1; week <= 20; ++week) {
        EditProfile(newcomer.Host, [](ServerProfile& profile) { profile.Player->GameRating = 0; });
        newcomer.Now = newcomer.Now + TimeSpan::Days(7);  // with new rivals
        newcomer.Token = newcomer.LogIn().Player->AuthToken;
        for (const auto& rival :
             newcomer.Get<std::vector<Ref<RaidOpponentDTO>>>("GET", "/api/players/opponents")) {
            Random random{week};
            const Ref<SquadInfo> recruits = SquadInfo::Make("", Camp::Attacker, 0, 0, {});
            for (const SoldierClass each : {Trooper, Sniper}) {
                const int id = int(recruits->AllSoldiers.size()) + 1;
                const auto recruit = MakeRandomProfile(each, SoldierGrade::Common, 1, 0, random, rules);
                recruits->AddSoldier(ToSoldierInfo(*MakeSoldier(recruit, id, rules), Camp::Attacker, rules));
            }
            SquadInfo::Soldiers defenders;
            for (const Ref<SoldierDTO>& each : rival->Soldiers)
                defenders.push_back(ToSoldierInfo(*each, Camp::Defender, rules));
            won += WinsAllWaves(recruits, {defenders}, random.Seed(), rules);
            ++all;
        }
    }
    EXPECT_GT(won, all * 3 / 4);
}

TEST(Armies, BringTheSamePeopleWheneverTheirNameComesAgain) {
    const GameConfigProvider rules = DirectClient::Rules();
    const auto peopleOf = [&](const std::string& id, int level) {
        std::vector<std::tuple<FullName, SoldierClass, int>> people;
        for (const Ref<SoldierDTO>& each : MakeArmy(id, level, 6, rules))
            people.emplace_back(each->FullName, each->Class, each->Genome.HatId);
        return people;
    };
    std::set<std::string> names;
    int heroes = 0;
    for (int number = 0; number < NamesCount(); ++number) {
        const auto people = peopleOf(IdOf(number), 5);
        EXPECT_EQ(people, peopleOf(RivalId(number + NamesCount(), 900, 12, 7), 12)) << number;
        names.insert(ArmyName(std::uint32_t(number)));
        const auto strong = peopleOf(IdOf(number), 20);
        EXPECT_TRUE(std::equal(people.begin() + 1, people.end(), strong.begin() + 1)) << number;
        heroes += IsLegendarySoldier(std::get<SoldierClass>(strong.front()));
    }
    EXPECT_EQ(int(names.size()), NamesCount());
    EXPECT_EQ(heroes, NamesCount() * 3 / 10) << "three of ten armies have a hero";
}

/// A whole squad would shoot at a lone woman.
TEST(Armies, OfOneSoldierAreNeverAWoman) {
    const GameConfigProvider rules = DirectClient::Rules();
    for (int number = 0; number < NamesCount(); ++number)
        EXPECT_NE(MakeArmy(IdOf(number), 1, 1, rules).front()->Class, SoldierClass::ScoutGirl) << number;
}

TEST(Armies, OnTheMapShareNoWordOfTheirNames) {
    DirectClient player(StartPreset::Late);
    const std::string path = "/api/players/opponent";
    for (int day = 0; day < 10; ++day) {
        player.Now = player.Now + TimeSpan::Days(1);
        player.Token = player.LogIn().Player->AuthToken;
        auto rivals = player.Get<std::vector<Ref<RaidOpponentDTO>>>("GET", path + "s");
        rivals[2] = player.Get<Ref<RaidOpponentDTO>>("PUT", path + "/reroll/" + rivals[2]->Id);
        std::set<std::string> words;
        for (const auto& each : rivals) {
            const auto [first, second] = WordsOf(each->Name);
            EXPECT_TRUE(words.insert(first).second && words.insert(second).second) << each->Name;
        }
    }
}

}  // namespace
}  // namespace kestrova::local_server

// Simulates months of a player's life in some minutes, to see whether there is always a battle to win and something to
// save for.
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "foundation/assets.h"
#include "players/career/person.h"

#include <cstdio>
#include <cstdlib>
#include <fstream>

using namespace kestrova;
using namespace kestrova::career;
using namespace kestrova::local_server;

namespace {

constexpr const char* help =
    "career HABIT [DAYS [PEOPLE [FIRST]]]: simulates players for months, and prints their progress\n"
    "  HABIT    reader   judges each fight by its briefing; four visits of ten minutes a day\n"
    "           idler    like reader, but spends money only on recruits and healing\n"
    "           seldom   like reader, but with two visits a day\n"
    "           guest    like seldom, but only on every third day\n"
    "           patient  like reader, but waits while the next enemies of the campaign are much stronger\n"
    "           regular  simulates each battle first, and fights only those that it would probably win\n"
    "           spender  like regular, with five purchases in 22 days\n"
    "           eager    like regular, with six visits of twenty minutes a day\n"
    "  DAYS     number of days (30)\n"
    "  PEOPLE   number of players, each with other random numbers (1)\n"
    "  FIRST    number of the first player (1), for several programs that share the work\n"
    "career campaign: changes the health of enemies who are beaten too often or too seldom for the\n"
    "  `Victories` of their mission in Missions.json, and writes it to MissionsHealth.json, both in\n"
    "  assets/configuration/. Needed when missions, cards, classes or levels change.\n";

const std::vector<std::pair<int, const char*>> fivePurchases = {
    {1, "starterpack"}, {4, "bunchofcoins"}, {8, "bunchofcoins"}, {15, "officerpack"}, {22, "bunchofcoins"}};
const Habit habits[] = {
    {"reader", {8, 12, 17, 21}, 10, {}, false},
    {"idler", {8, 12, 17, 21}, 10, {}, false, false},
    {"seldom", {8, 19}, 10, {}, false},
    {.Name = "guest", .Hours = {8, 19}, .Minutes = 10, .Rehearses = false, .Every = 3},
    {.Name = "patient", .Hours = {8, 12, 17, 21}, .Minutes = 10, .Rehearses = false, .Waits = true},
    {"regular", {8, 12, 17, 21}, 10},
    {"spender", {8, 12, 17, 21}, 10, fivePurchases},
    {"eager", {7, 12, 16, 19, 21, 22}, 20},
};

void Live(const Habit& habit, int days, int people, int first, const Ref<ClientConfig>& document) {
    DateTime now;
    Server server(
        {.Store = "", .Clock = [&] { return now; }, .Document = document, .AcceptsDeveloperRequests = true});
    std::vector<Diary::Memories> careers;
    for (int number = 1; number < first + people; ++number) {
        now = DateTime::Of(2026, 3, 2, 7);  // a Monday
        Person person(server, now, document, habit, number);
        if (number < first) continue;  // created only so that the next player's number is right
        for (int day = 1; day <= days; ++day) person.Play(day);
        careers.push_back(person.LookBack());
    }
    for (std::size_t row = 0; row < careers.front().size(); ++row) {
        fmt::print("{:38}", careers.front()[row].first);
        for (const Diary::Memories& each : careers) fmt::print("{:30}", each[row].second);
        fmt::print("\n");
    }
}

/// Weighs the missions whose enemies are too weak or too strong for the wanted share of victories. All others keep
/// their health, because each change to fights would change many of them a little.
void WriteMissionsHealth(const GameConfigProvider& rules) {
    std::string text;
    int changes = 0;
    for (const std::string& name : DesignedMissions()) {
        WeighedMission row = WeighedMission::Of(name);
        const std::vector<Trial> trials = TrialsOf(name, rules);
        const MissionPlan& plan = trials.front().Plan;
        const double today = SimulateWinShare(trials, rules);
        const auto isRight = [&](double share) { return std::abs(share - plan.Share) <= VictoriesTolerance; };
        if (row.Victories != plan.Share || !isRight(today)) {
            const auto [health, share] = FindEnemyHealth(name, rules);
            fmt::print("{}, squad of {} at level {}{}: ", name, plan.Soldiers, plan.Level,
                       plan.Weakening > 1 ? " after some days" : "");
            if (isRight(share)) {
                fmt::print("health {:.2f} -> {:.2f}, victories {:.0f} % -> {:.0f} %\n", row.Health, health,
                           100 * today, 100 * share);
                row = {plan.Share, health};
                ++changes;
            } else
                fmt::print(
                    "no health brings {:.0f} % victories, the nearest {:.0f} %. Change `Victories` or "
                    "`Waves` in "
                    "Missions.json.\n",
                    100 * plan.Share, 100 * share);
        }
        text += fmt::format("{}\n  \"{}\": {{\"Victories\": {}, \"Health\": {:.2f}}}",
                            text.empty() ? "{" : ",", name, row.Victories, row.Health);
    }
    std::ofstream(Assets::File("configuration/MissionsHealth.json")) << text << "\n}\n";
    fmt::print("{} of {} missions changed\n", changes, DesignedMissions().size());
}

}  // namespace

int main(int count, char** words) try {
    const std::string wanted = count > 1 ? words[1] : "";
    const auto number = [&](int index, int usual) {
        return index < count ? std::max(1, std::atoi(words[index])) : usual;
    };
    const Ref<ClientConfig> document = configuration::ReadAuthoredDocument();
    const auto habit = std::ranges::find(habits, wanted, &Habit::Name);
    if (habit != std::end(habits)) Live(*habit, number(2, 30), number(3, 1), number(4, 1), document);
    else if (wanted == "campaign") WriteMissionsHealth(GameConfigProvider(document));
    else return std::fputs(help, stderr), EXIT_FAILURE;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}

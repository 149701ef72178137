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
    "career HABIT [DAYS [PEOPLE [FIRST]]]: plays the game, and writes what happens\n"
    "  HABIT    reader   judges each fight by its briefing; four visits of ten minutes a day\n"
    "           idler    the same, but only recruits and heals\n"
    "           seldom   a reader who comes twice a day\n"
    "           patient  a reader who waits where the campaign's enemies are much stronger\n"
    "           regular  fights only battles won in a rehearsal\n"
    "           spender  the same, with five purchases in 22 days\n"
    "           eager    the same, with six visits of twenty minutes a day\n"
    "  DAYS     how long (30)\n"
    "  PEOPLE   how many, each with another luck (1)\n"
    "  FIRST    the first one's number (1), where several programs share the work\n"
    "career campaign: weighs the enemies of the campaign's missions, whenever cards, classes or levels have "
    "changed,\n"
    "  and writes assets/configuration/CampaignHealth.json\n";

const std::vector<std::pair<int, const char*>> fivePurchases = {
    {1, "starterpack"}, {4, "bunchofcoins"}, {8, "bunchofcoins"}, {15, "officerpack"}, {22, "bunchofcoins"}};
const Habit habits[] = {
    {"reader", {8, 12, 17, 21}, 10, {}, false},
    {"idler", {8, 12, 17, 21}, 10, {}, false, false},
    {"seldom", {8, 19}, 10, {}, false},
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

void WriteCampaign(const GameConfigProvider& rules) {
    std::string text;
    for (const std::string& id : CampaignMissionIds(rules)) {
        const MissionPlan plan = PlanOf(rules.GetMissionIndex(id));
        const double health = FindEnemyHealth(PlanMission(id, rules), plan, rules);
        text += fmt::format("{}\n  \"{}\": {:.2f}", text.empty() ? "{" : ",", id, health);
    }
    std::ofstream(Assets::File("configuration/CampaignHealth.json")) << text << "\n}\n";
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
    else if (wanted == "campaign") WriteCampaign(GameConfigProvider(document));
    else return std::fputs(help, stderr), EXIT_FAILURE;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}

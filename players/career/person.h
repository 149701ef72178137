#pragma once

#include "players/career/battles.h"
#include "players/career/diary.h"

namespace kestrova::career {

/// When and how a player plays.
struct Habit {
    std::string Name;
    std::vector<int> Hours;
    int Minutes;                                              // length of each visit
    std::vector<std::pair<int, const char*>> Purchases = {};  // day and product
    bool Rehearses = true;  // simulates each battle first; otherwise the player trusts the briefing
    bool Improves = true;   // spends money on improvements, levels, cards and trainings
    bool Waits = false;     // tries each campaign mission once, then waits until its briefing looks better
    int Every = 1;          // plays only on every nth day
};

/// A simulated player who has completed the tutorial.
class Person {
public:
    Person(local_server::Server& server, DateTime& now, const Ref<configuration::ClientConfig>& document,
           const Habit& habit, int number);

    void Play(int day);
    Diary::Memories LookBack() const { return diary_.LookBack(me_); }

private:
    void Visit(TimeSpan time, TimeSpan untilNext);
    void Buy(const std::string& product);
    std::optional<Target> Choose();
    bool IsWorthATry(const Target& target);
    double ChanceAgainst(const Target& target);

    const Habit& habit_;
    Account me_;
    Diary diary_;
    std::string tried_;  // the last campaign mission that was tried
    // During the current visit:
    std::set<std::string> seen_, lost_;      // ids of seen and lost battles; lost ones are not repeated
    std::map<std::string, double> chances_;  // cached, because each chance takes many simulated battles
};

}  // namespace kestrova::career

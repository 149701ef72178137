#pragma once

#include "players/career/battles.h"
#include "players/career/diary.h"

namespace kestrova::career {

/// When somebody plays, and how.
struct Habit {
    std::string Name;
    std::vector<int> Hours;
    int Minutes;                                              // each time
    std::vector<std::pair<int, const char*>> Purchases = {};  // on which day
    bool Rehearses = true;                                    // each fight; others believe the briefing
    bool Improves = true;                                     // anything at all
    bool Waits = false;  // he tries each mission of the campaign once, then waits for a better word
};

/// Somebody who has had his lessons.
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
    std::string tried_;  // the last mission of the campaign
    // During this visit.
    std::set<std::string> seen_, lost_;      // these not again
    std::map<std::string, double> chances_;  // known already, since each one takes some battles
};

}  // namespace kestrova::career

#pragma once

#include "players/career/battles.h"
#include "players/career/diary.h"

namespace kestrova::career {

/// When somebody plays, and what he buys for money.
struct Habit {
    std::string Name;
    std::vector<int> Hours;
    int Minutes;                                              // each time
    std::vector<std::pair<int, const char*>> Purchases = {};  // on which day
};

/// Somebody who has had his lessons, and plays as well as he can.
class Person {
public:
    Person(local_server::Server& server, DateTime& now, const Ref<configuration::ClientConfig>& document,
           const Habit& habit, int number);

    void Play(int day);
    void WriteCareer() const { diary_.WriteCareer(); }

private:
    void Visit(TimeSpan time, TimeSpan untilNext);
    void Buy(const std::string& product);
    void LookForHope();
    std::optional<Target> Choose();
    bool IsWorthATry(const Target& target);

    const Habit& habit_;
    Account me_;
    Diary diary_;
    // During this visit.
    std::set<std::string> lost_;             // not again
    std::map<std::string, double> chances_;  // known already, since each one takes some battles
};

}  // namespace kestrova::career

#pragma once

#include "players/career/battles.h"

namespace kestrova::career {

/// Collects statistics about a player's battles, prints them each day and sums them up at the end.
class Diary {
public:
    Diary(std::string name, DateTime start) : name_(std::move(name)), missionsOpened_{start} {}

    /// A battle that the player could fight, with the chance to win it.
    void NoteTarget(const Target& target, double chance, DateTime now);
    void NoteBattle(const Target& target, double chance, const Outcome& outcome, DateTime now);
    void NoteIdleMinute() { ++idleMinutes_; }
    int FoughtToday(const std::string& kind) const { return kinds_.at(kind).Today.Fought; }

    void WriteDay(const Account& me);  // also starts the next day

    /// Summary of the whole career: pairs of a label and a value.
    using Memories = std::vector<std::pair<std::string, std::string>>;
    Memories LookBack(const Account& me) const;

private:
    struct Score {
        int Won = 0, Open = 0, Fought = 0;
    };
    struct Kind {
        DateTime MetAt{};        // when this kind of battle was first available
        double FirstChance = 0;  // of the easiest battle at that time
        Score Today{}, Later{};  // without the first days
        bool IsWinnable = false;
        int HopelessDays = 0;
    };
    struct Word {
        int Told = 0, Right = 0, Opposite = 0;
        double Chances = 0;
    };
    std::string name_;
    int day_ = 1;
    std::map<std::string, Kind> kinds_;  // all kinds of battles that were available so far
    std::map<Threat, Word> words_ = {{Threat::None, {}}, {Threat::Match, {}}, {Threat::Overwhelming, {}}};
    PlayerReward loot_;
    std::vector<DateTime> missionsOpened_;        // times at which each campaign mission became available
    std::string triedMission_;                    // the last campaign mission that the player fought
    Score firstTries_{};                          // of campaign missions after the first day
    int walkovers_ = 0;                           // how many of these missions were won without a risk
    int idleMinutes_ = 0, idleMinutesLater_ = 0;  // minutes in which no battle was possible
};

}  // namespace kestrova::career

#pragma once

#include "players/career/battles.h"

namespace kestrova::career {

/// What somebody remembers of his battles, writes down in the evening, and thinks of it all at the end.
class Diary {
public:
    Diary(std::string name, DateTime start) : name_(std::move(name)), missionsOpened_{start} {}

    /// A fight as he finds it, and how often he would win it.
    void NoteTarget(const Target& target, double chance, DateTime now);
    void NoteBattle(const Target& target, double chance, const Outcome& outcome, DateTime now);
    void NoteIdleMinute() { ++idleMinutes_; }
    int FoughtToday(const std::string& kind) const { return kinds_.at(kind).Today.Fought; }

    void WriteDay(const Account& me);  // then the next one begins

    /// Was the game good to him? Each line with what it is about.
    using Memories = std::vector<std::pair<std::string, std::string>>;
    Memories LookBack(const Account& me) const;

private:
    struct Score {
        int Won = 0, Open = 0, Fought = 0;
    };
    struct Kind {
        DateTime MetAt{};        // for the first time
        double FirstChance = 0;  // in the easiest fight that there was then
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
    std::map<std::string, Kind> kinds_;  // all that he has ever met
    std::map<Threat, Word> words_ = {{Threat::None, {}}, {Threat::Match, {}}, {Threat::Overwhelming, {}}};
    PlayerReward loot_;
    std::vector<DateTime> missionsOpened_;        // the campaign's: each one with the victory before it
    int idleMinutes_ = 0, idleMinutesLater_ = 0;  // without anybody whom he could fight, or who could
};

}  // namespace kestrova::career

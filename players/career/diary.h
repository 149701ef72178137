#pragma once

#include "players/career/account.h"

namespace kestrova::career {

/// What somebody remembers of each kind of battle, writes down in the evening, and thinks of it all at the end.
class Diary {
public:
    Diary(std::string name, DateTime start) : name_(std::move(name)), missionsOpened_{start} {}

    /// Whether something of this kind could be won today.
    bool& IsWinnable(const std::string& kind) { return isWinnable_[kind]; }
    void NoteBattle(const std::string& kind, bool isWon, DateTime now);
    void NoteIdleMinute() { ++idleMinutes_; }
    int FoughtToday(const std::string& kind) const;

    void WriteDay(int day, const Account& me);  // then the next one begins
    void WriteCareer() const;                   // was the game good to him?

private:
    struct Score {
        int Won = 0, Fought = 0;
    };
    std::string name_;
    std::map<std::string, Score> today_, later_;  // after the first month
    std::map<std::string, bool> isWinnable_;      // all kinds that he has ever met
    std::map<std::string, int> hopelessDays_;
    std::vector<DateTime> missionsOpened_;  // the campaign's: each one with the victory before it
    int idleMinutes_ = 0;                   // today, without anybody whom he could fight
};

}  // namespace kestrova::career

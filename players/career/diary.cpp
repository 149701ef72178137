#include "players/career/diary.h"

#include <cstdio>

namespace kestrova::career {

using namespace networking;

void Diary::NoteBattle(const std::string& kind, bool isWon, DateTime now) {
    Score& score = today_[kind];
    ++score.Fought;
    score.Won += isWon;
    if (isWon && kind == "campaign") missionsOpened_.push_back(now);
}

int Diary::FoughtToday(const std::string& kind) const {
    const auto found = today_.find(kind);
    return found == today_.end() ? 0 : found->second.Fought;
}

static double Average(const std::vector<int>& levels) {
    return std::accumulate(levels.begin(), levels.end(), 0.0) /
           double(std::max<std::size_t>(1, levels.size()));
}

void Diary::WriteDay(int day, const Account& me) {
    std::vector<int> levels, cards;
    for (const Ref<SoldierDTO>& each : me.Squad()) {
        levels.push_back(each->Level);
        for (const SkillSlotDTO& slot : each->SkillSlots)
            if (slot.ForActive && slot.Entity)
                cards.push_back(me.Rules.GetLevel(slot.Entity->Grade, slot.Entity->Value));
    }
    int improvements = 0;
    for (const RoomDTO& room : me.Player->MilitaryBase->Rooms)
        for (const RoomImprovementDTO& each : room.Improvements) improvements += each.Level;
    const auto left = me.ImprovementsLeft();
    const std::string next =
        left.empty() ? "nothing" : Format("{0} for {1}", left.front().second, left.front().first);
    fmt::print(
        "{} day {}: missions {}, level {:.1f}, cards {:.1f}, improvements {}, cash {}, next {}, gold {}, "
        "rating {}, idle {} min,",
        name_, day, missionsOpened_.size() - 1, Average(levels), Average(cards), improvements,
        me.Player->Money->Virtual, next, me.Player->Money->Real, me.Player->GameRating,
        std::exchange(idleMinutes_, 0));

    constexpr int month = 30;
    for (const auto& [kind, score] : std::exchange(today_, {})) {
        fmt::print(" {} {}/{}", kind, score.Won, score.Fought);
        if (day <= month) continue;
        later_[kind].Won += score.Won;
        later_[kind].Fought += score.Fought;
    }
    fmt::print("\n");
    std::fflush(stdout);
    if (me.Player->CampaignProgress->IsCompleted)
        isWinnable_.erase("campaign");  // he has won all that there was
    for (auto& [kind, isWinnable] : isWinnable_)
        if (!std::exchange(isWinnable, false)) ++hopelessDays_[kind];
}

void Diary::WriteCareer() const {
    constexpr double longStand = 1.5;  // days
    const std::vector<DateTime>& opened = missionsOpened_;
    fmt::print("{}: {} missions, the last one on day {}.", name_, opened.size() - 1,
               1 + int((opened.back() - opened.front()).TotalDays()));
    for (std::size_t i = 1; i < opened.size(); ++i)
        if (const double days = (opened[i] - opened[i - 1]).TotalDays(); days > longStand)
            fmt::print(" {} held him for {:.1f} days.", i, days);
    for (const auto& [kind, score] : later_) fmt::print(" {}: {} of {} won.", kind, score.Won, score.Fought);
    for (const auto& [kind, days] : hopelessDays_) fmt::print(" {}: hopeless on {} days.", kind, days);
    fmt::print("\n");
}

}  // namespace kestrova::career

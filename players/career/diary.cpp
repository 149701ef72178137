#include "players/career/diary.h"

#include "foundation/game/first_day.h"

#include <cstdio>

namespace kestrova::career {

using namespace networking;

constexpr int firstUsualDay = 3, firstLateDay = 8;
constexpr double sure = 0.99, good = 0.75, even = 0.5, bad = 0.25;  // chances to win

void Diary::NoteTarget(const Target& target, double chance, DateTime now) {
    const Threat truth = chance >= good ? Threat::None : chance > bad ? Threat::Match : Threat::Overwhelming;
    Word& word = words_[target.Threat];
    ++word.Told;
    word.Right += target.Threat == truth;
    word.Opposite += target.Threat != truth && target.Threat != Threat::Match && truth != Threat::Match;
    word.Chances += chance;

    Kind& kind = kinds_.try_emplace(target.Kind, Kind{.MetAt = now}).first->second;
    if (kind.MetAt == now) kind.FirstChance = std::max(kind.FirstChance, chance);
    kind.IsWinnable |= chance >= even;
}

void Diary::NoteBattle(const Target& target, double chance, const Outcome& outcome, DateTime now) {
    Kind& kind = kinds_.at(target.Kind);
    ++kind.Today.Fought;
    kind.Today.Won += outcome.IsWon;
    kind.Today.Open += chance >= bad && chance <= good;
    kind.IsWinnable |= outcome.IsWon;
    loot_.Money = loot_.Money + outcome.Loot.Money;
    loot_.SkillPoints += outcome.Loot.SkillPoints;
    if (target.Kind != "campaign") return;
    const bool isFirstDay = int(missionsOpened_.size()) <= FirstDayMissions;
    if (std::exchange(triedMission_, target.Id) != target.Id && !isFirstDay) {
        ++firstTries_.Fought;
        firstTries_.Won += outcome.IsWon;
    }
    if (!outcome.IsWon) return;
    walkovers_ += !isFirstDay && chance >= sure;
    missionsOpened_.push_back(now);
}

static double Average(const std::vector<int>& levels) {
    return std::accumulate(levels.begin(), levels.end(), 0.0) /
           double(std::max<std::size_t>(1, levels.size()));
}

void Diary::WriteDay(const Account& me) {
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
        name_, day_, missionsOpened_.size() - 1, Average(levels), Average(cards), improvements,
        me.Player->Money->Virtual, next, me.Player->Money->Real, me.Player->GameRating, idleMinutes_);
    for (auto& [name, kind] : kinds_) {
        const Score today = std::exchange(kind.Today, {});
        if (today.Fought > 0) fmt::print(" {} {}/{}", name, today.Won, today.Fought);
        if (day_ >= firstUsualDay) {
            kind.Later.Won += today.Won;
            kind.Later.Open += today.Open;
            kind.Later.Fought += today.Fought;
        }
        const bool isWinnable = std::exchange(kind.IsWinnable, false);
        const bool isOver = name == "campaign" && me.Player->CampaignProgress->IsCompleted;
        kind.HopelessDays += !isWinnable && !isOver;
    }
    fmt::print("\n");
    std::fflush(stdout);
    const int idle = std::exchange(idleMinutes_, 0);
    if (day_ >= firstLateDay) idleMinutesLater_ += idle;
    ++day_;
}

static std::string OfHundred(double part, double whole) {
    return whole > 0 ? fmt::format("{:.0f} of 100", 100 * part / whole) : "-";
}

Diary::Memories Diary::LookBack(const Account& me) const {
    Memories memories = {{"", name_}};
    const auto remember = [&](const std::string& about, const std::string& answer) {
        memories.push_back({about, answer.empty() ? "none" : answer});
    };
    Word all;
    for (const auto& [threat, word] : words_) {
        all.Told += word.Told;
        all.Right += word.Right;
        all.Opposite += word.Opposite;
    }
    remember("Briefings that were right", OfHundred(all.Right, all.Told));
    remember("  that said the very opposite", OfHundred(all.Opposite, all.Told));
    static constexpr const char* sayings[] = {"nothing to fear", "a fair fight", "much stronger"};
    for (const auto& [threat, word] : words_)
        remember(fmt::format("  \"{}\": the player wins", sayings[int(threat)]),
                 fmt::format("{} ({})", OfHundred(word.Chances, word.Told), word.Told));

    Score battles;
    std::string hopeless, hard;
    for (const auto& [name, kind] : kinds_) {
        battles.Won += kind.Later.Won;
        battles.Fought += kind.Later.Fought;
        if (kind.HopelessDays > 0) hopeless += fmt::format("{} {} ", name, kind.HopelessDays);
        if (kind.FirstChance < even) hard += name + " ";
    }
    remember(fmt::format("Won from day {} on", firstUsualDay), OfHundred(battles.Won, battles.Fought));
    const Score& story = kinds_.at("campaign").Later;
    remember("  in the campaign", OfHundred(story.Won, story.Fought));
    remember("  and there it was open", OfHundred(story.Open, story.Fought));
    remember(fmt::format("  at once, from the {}th mission on", FirstDayMissions + 1),
             OfHundred(firstTries_.Won, firstTries_.Fought));
    remember("  victories without a risk",
             OfHundred(walkovers_, int(missionsOpened_.size()) - 1 - FirstDayMissions));
    remember("Kinds that were too hard at first", hard);
    remember("Days without a winnable fight", hopeless);
    remember(fmt::format("Idle minutes a day from day {} on", firstLateDay),
             fmt::format("{:.1f}", double(idleMinutesLater_) / std::max(1, day_ - firstLateDay)));
    remember("Cash won", std::to_string(loot_.Money.Virtual));
    remember("Stars won", std::to_string(loot_.SkillPoints));
    remember("Rating", std::to_string(me.Player->GameRating));

    std::vector<DateTime> opened = missionsOpened_;
    remember("Missions won", std::to_string(opened.size() - 1));
    remember("  the last one on day", std::to_string(1 + int((opened.back() - opened.front()).TotalDays())));
    // The next mission is not won yet.
    if (!me.Player->CampaignProgress->IsCompleted) opened.push_back(me.Now);
    std::pair<double, std::size_t> longest;
    for (std::size_t i = 1; i < opened.size(); ++i)
        longest = std::max(longest, {(opened[i] - opened[i - 1]).TotalDays(), i});
    remember("  the longest stand", fmt::format("{:.1f} days ({})", longest.first, longest.second));
    return memories;
}

}  // namespace kestrova::career

#include "foundation/battle/disposition.h"

#include "foundation/assert_utils.h"

namespace kestrova {

DispositionManager::DispositionManager(int arenaWidth, int arenaDepth)
    : arenaWidth_(arenaWidth), arenaDepth_(arenaDepth) {
    AssertUtils::IsValidArg(arenaWidth > 0, "arenaWidth");
    AssertUtils::IsValidArg(arenaDepth > 0, "arenaDepth");
}

void DispositionManager::CheckUnplaced(const SquadInfo& squad) {
    for (const Ref<SoldierInfo>& soldier : squad.GetSoldiers())
        if (soldier->StartPosition)
            throw InvalidOperationError(
                "Soldiers in squad already have a start positions. Use PlaceSoldier() method instead.");
}

Position DefaultDispositionManager::FirstCell(Camp camp, int count) const {
    return {.X = camp == Camp::Attacker ? 0 : arenaWidth_ - 1, .Y = arenaDepth_ / 2 - count / 2};
}

void DefaultDispositionManager::PlaceSquad(SquadInfo& squad) const {
    CheckUnplaced(squad);
    Position cell = FirstCell(squad.Camp, squad.SoldiersCount());
    for (const Ref<SoldierInfo>& soldier : squad.GetSoldiers()) {
        soldier->StartPosition = cell;
        ++cell.Y;
    }
}

void DefaultDispositionManager::SetSoldierPosition(const SquadInfo& squad, SoldierInfo& soldier) const {
    SquadInfo::Soldiers others = squad.GetSoldiers();
    for (const Ref<SoldierInfo>& each : others)
        if (!each->StartPosition)
            throw InvalidOperationError(
                "Soldiers in squad do not have a start positions. Add soldier to the squad and use "
                "PlaceSquad() method instead.");
    if (squad.GetSoldier(soldier.Identity))
        throw InvalidOperationError("Squad already has a soldier with the same identity.");
    if (squad.IsFull())
        throw InvalidOperationError("Squad is full. Remove the soldier from the squad first.");

    std::ranges::stable_sort(others, {}, [](const Ref<SoldierInfo>& each) { return each->StartPosition->Y; });
    Position cell = FirstCell(squad.Camp, 1);
    if (!others.empty()) {
        const Position lowest = *others.front()->StartPosition;
        const bool hasRoomBelow = lowest.Y >= 1;
        cell = {.X = lowest.X, .Y = lowest.Y + (hasRoomBelow ? -1 : 1)};
        for (std::size_t i = 1; !hasRoomBelow && i < others.size() && *others[i]->StartPosition == cell; ++i)
            ++cell.Y;
    }
    soldier.StartPosition = cell;
}

void TwoLinesDispositionManager::PlaceSquad(SquadInfo& squad) const {
    CheckUnplaced(squad);
    const int column = squad.Camp == Camp::Attacker ? 0 : arenaWidth_ - 2;
    std::vector<Position> cells;
    int row = (arenaDepth_ + 1) / 2;
    for (int i = 0; i < arenaDepth_; ++i) {
        row += i % 2 ? -i : i;  // gives the rows 0, -1, +1, -2, +2 … from the middle
        cells.push_back({.X = column + random_.Range(0, 2), .Y = row});
    }
    const SquadInfo::Soldiers soldiers = squad.GetSoldiers();
    for (std::size_t i = 0; i < soldiers.size(); ++i) soldiers[i]->StartPosition = cells.at(i);
}

void TwoLinesDispositionManager::SetSoldierPosition(const SquadInfo&, SoldierInfo&) const {
    throw NotImplementedError("Newcomers have no place in two lines.");
}

}  // namespace kestrova

#pragma once

#include "foundation/battle/battle_info.h"
#include "foundation/constants.h"
#include "foundation/random.h"

namespace kestrova {

/// Chooses the starting positions of a squad's soldiers.
class DispositionManager {
public:
    DispositionManager(int arenaWidth, int arenaDepth);
    virtual ~DispositionManager() = default;

    /// Throws InvalidOperationError if a soldier has a position already.
    virtual void PlaceSquad(SquadInfo& squad) const = 0;
    /// Chooses a free cell beside the squad's other soldiers for a new soldier, and places him there.
    virtual void SetSoldierPosition(const SquadInfo& squad, SoldierInfo& soldier) const = 0;

protected:
    static void CheckUnplaced(const SquadInfo& squad);
    int arenaWidth_, arenaDepth_;
};

/// Places the squad in one column at the edge of the arena.
class DefaultDispositionManager : public DispositionManager {
public:
    using DispositionManager::DispositionManager;
    DefaultDispositionManager()
        : DispositionManager(Constants::DefaultArenaWidth, Constants::DefaultArenaDepth) {}
    void PlaceSquad(SquadInfo& squad) const override;
    void SetSoldierPosition(const SquadInfo& squad, SoldierInfo& soldier) const override;

private:
    Position FirstCell(Camp camp, int count) const;
};

/// Scatters the squad over the two outer columns of the arena.
class TwoLinesDispositionManager : public DispositionManager {
public:
    TwoLinesDispositionManager(int arenaWidth, int arenaDepth, Random& random)
        : DispositionManager(arenaWidth, arenaDepth), random_(random) {}
    void PlaceSquad(SquadInfo& squad) const override;
    void SetSoldierPosition(const SquadInfo& squad, SoldierInfo& soldier) const override;

private:
    Random& random_;
};

}  // namespace kestrova

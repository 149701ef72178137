#pragma once

#include "foundation/battle/battle_info.h"
#include "foundation/constants.h"
#include "foundation/random.h"

namespace kestrova {

/// Where the soldiers of a squad begin.
class DispositionManager {
public:
    DispositionManager(int arenaWidth, int arenaDepth);
    virtual ~DispositionManager() = default;

    /// Nobody may stand anywhere yet: else InvalidOperationError.
    virtual void PlaceSquad(SquadInfo& squad) const = 0;
    /// A free cell for a newcomer beside those who stand already.
    virtual void SetSoldierPosition(const SquadInfo& squad, SoldierInfo& soldier) const = 0;

protected:
    static void CheckUnplaced(const SquadInfo& squad);
    int arenaWidth_, arenaDepth_;
};

/// In one column at the edge.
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

/// Scattered over the two outer columns.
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

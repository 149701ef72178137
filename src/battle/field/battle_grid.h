#pragma once

#include "battle/soldiers/battle_soldier_view.h"
#include "engine/singleton.h"
#include "foundation/constants.h"

namespace kestrova::battle {

/// The battlefield: its cells, its living and its fallen soldiers. Its object marks the middle; X runs from the
/// attackers to the defenders, Y away from the viewer.
class BattleGrid : public Singleton<BattleGrid> {
    COMPONENT(BattleGrid, Component)
    static constexpr int Order = -5;  // before the components that use the grid
    FIELD(int, ColumnsCount, Constants::DefaultArenaWidth)
    FIELD(int, RowsCount, Constants::DefaultArenaDepth)
    FIELD(glm::vec2, CellSize, 0.4f, 0.54f)
    /// X offsets of the rows, repeated, so that no soldier starts exactly behind another.
    FIELD(std::vector<float>, RowShifts)
    FIELD(float, SoldierDestroyDuration, 0.5f)
    FIELD(Template, PoisonCloud, "PoisonCloud")

    Event<SoldierIdentity> SoldierAdded;

    glm::vec3 GetCellPosition(Position position) const;  // throws ArgumentOutOfRangeError outside the grid

    void AddSoldier(BattleSoldierView& soldier);
    enum class Body { Stays, Goes };
    void RemoveSoldier(BattleSoldierView& soldier, Body body);
    void ClearDead();  // lets the fallen soldiers sink into the ground

    using Soldiers = std::vector<Handle<BattleSoldierView>>;
    Soldiers AliveSoldiers() const { return alive_; }
    const Soldiers& DeadSoldiers() const { return dead_; }
    Handle<BattleSoldierView> GetAliveSoldier(SoldierIdentity id) const { return Find(alive_, id); }
    Handle<BattleSoldierView> GetDeadSoldier(SoldierIdentity id) const { return Find(dead_, id); }
    bool IsConfrontationInProgress() const;

    void ShowPoisonCloud(const PoisonCloudLogItem& cloud);
    void HidePoisonCloud(const std::string& id);
    void HideAllBattlefieldEffects();  // hides all poison clouds

private:
    static Handle<BattleSoldierView> Find(const Soldiers& soldiers, SoldierIdentity id);

    Soldiers alive_, dead_;
    std::map<std::string, Handle<SceneObject>> clouds_;
};

}  // namespace kestrova::battle

#pragma once

#include "battle/soldiers/battle_soldier_view.h"
#include "engine/singleton.h"
#include "foundation/constants.h"

namespace kestrova::battle {

/// The battlefield: where its cells lie, who stands there, and who has fallen. Its object marks the middle; X runs from
/// the attackers to the defenders, Y away from the viewer.
class BattleGrid : public Singleton<BattleGrid> {
    COMPONENT(BattleGrid, Component)
    static constexpr int Order = -5;  // others look for it
    FIELD(int, ColumnsCount, Constants::DefaultArenaWidth)
    FIELD(int, RowsCount, Constants::DefaultArenaDepth)
    FIELD(glm::vec2, CellSize, 0.4f, 0.54f)
    FIELD(std::vector<float>, RowShifts)  // rows lie like bricks, so that nobody starts behind his neighbour
    FIELD(float, SoldierDestroyDuration, 0.5f)
    FIELD(Template, PoisonCloud, "PoisonCloud")

    Event<SoldierIdentity> SoldierAdded;

    glm::vec3 GetCellPosition(Position position) const;  // beyond the field: ArgumentOutOfRangeError

    void AddSoldier(BattleSoldierView& soldier);
    enum class Body { Stays, Goes };
    void RemoveSoldier(BattleSoldierView& soldier, Body body);
    void ClearDead();  // they sink into the ground

    using Soldiers = std::vector<Handle<BattleSoldierView>>;
    Soldiers AliveSoldiers() const { return alive_; }
    const Soldiers& DeadSoldiers() const { return dead_; }
    Handle<BattleSoldierView> GetAliveSoldier(SoldierIdentity id) const { return Find(alive_, id); }
    Handle<BattleSoldierView> GetDeadSoldier(SoldierIdentity id) const { return Find(dead_, id); }
    bool IsConfrontationInProgress() const;

    void ShowPoisonCloud(const PoisonCloudLogItem& cloud);
    void HidePoisonCloud(const std::string& id);
    void HideAllBattlefieldEffects();

private:
    static Handle<BattleSoldierView> Find(const Soldiers& soldiers, SoldierIdentity id);

    Soldiers alive_, dead_;
    std::map<std::string, Handle<SceneObject>> clouds_;
};

}  // namespace kestrova::battle

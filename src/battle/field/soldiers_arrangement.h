#pragma once

#include "battle/field/battle_grid.h"
#include "battle/squads/battle_squad.h"

namespace kestrova::battle {

/// Creates soldiers at the side of the battlefield and lets them run to their cells.
class SoldiersArrangement : public Component {
    COMPONENT(SoldiersArrangement, Component)
    FIELD(Template, Figure, "battle_soldier")
    FIELD(float, EntryDistance, 4.2f)  // from the middle of the field to the place where soldiers are created
    float SpeedFactor = 1;
    kestrova::Random Random;

    Event<Camp> SquadCreated;                // all soldiers of the squad are created and start to run
    Event<> SoldiersArranged;                // all soldiers stand on their cells
    Event<float> PlayerArmyStartedMovement;  // with the seconds that the slowest attacker needs

    /// Creates the squad's living soldiers one after the other, then calls StartArrangement.
    void StartSquadCreation(const BattleSquad& squad);
    Handle<BattleSoldierView> CreateSoldier(const std::shared_ptr<BattleSoldier>& soldier);
    void StartArrangement(const BattleGrid::Soldiers& soldiers);
    void DiscardArrangement();  // removes the soldiers who are still running to their cells
    /// Adds missing living soldiers of the squad to the battlefield and removes its dead ones. Needed when the squad
    /// has changed, e.g. because the server's state after a new login differs.
    void SyncWithSquad(const BattleSquad& squad);
    bool IsInProgress() const { return !arranging_.empty(); }

private:
    Routine CreateSquad(BattleSquad::Soldiers soldiers, Camp camp);
    Routine Arrange(Handle<BattleSoldierView> soldier);
    void Arrived(const Handle<BattleSoldierView>& soldier);
    void AttackerStarted(float seconds);

    BattleGrid::Soldiers arranging_;
    std::vector<RoutineHandle> runs_;
    int attackersToStart_ = 0;
    float longestRun_ = 0;
};

}  // namespace kestrova::battle

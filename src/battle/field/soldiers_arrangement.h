#pragma once

#include "battle/field/battle_grid.h"
#include "battle/squads/battle_squad.h"

namespace kestrova::battle {

/// Brings soldiers onto the battlefield: they come in from the side and run to their cells.
class SoldiersArrangement : public Component {
    COMPONENT(SoldiersArrangement, Component)
    FIELD(Template, Figure, "battle_soldier")
    FIELD(float, EntryDistance, 4.2f)  // from the middle of the field
    float SpeedFactor = 1;
    kestrova::Random Random;

    Event<Camp> SquadCreated;                // all of them are there, and begin to run
    Event<> SoldiersArranged;                // everybody stands where he shall
    Event<float> PlayerArmyStartedMovement;  // with the seconds that the slowest attacker takes

    /// They come in one after the other.
    void StartSquadCreation(const BattleSquad& squad);
    Handle<BattleSoldierView> CreateSoldier(const std::shared_ptr<BattleSoldier>& soldier);
    void StartArrangement(const BattleGrid::Soldiers& soldiers);
    void DiscardArrangement();  // those who still run go away
    /// Who lives stands on the field, and nobody else: after a new login the server may know it otherwise.
    void Muster(const BattleSquad& squad);
    bool IsInProgress() const { return !arranging_.empty(); }

private:
    Routine CreateSquad(BattleSquad::Soldiers soldiers, Camp camp);
    Routine Arrange(Handle<BattleSoldierView> soldier);
    void Arrived(const Handle<BattleSoldierView>& soldier);
    void CountStart(float seconds);

    BattleGrid::Soldiers arranging_;
    std::vector<RoutineHandle> runs_;
    int attackersToStart_ = 0;
    float longestRun_ = 0;
};

}  // namespace kestrova::battle

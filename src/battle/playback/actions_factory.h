#pragma once

#include "battle/field/battle_grid.h"
#include "battle/playback/battle_action.h"
#include "foundation/constants.h"

namespace kestrova::battle {

/// Creates the action that plays back a log entry. The soldiers of the wave must already stand on the grid.
class ActionsFactory {
public:
    explicit ActionsFactory(BattleGrid& grid) : grid_(grid) {}

    BattleActionPointer CreateAction(const ActionLog& log);

private:
    BattleActionPointer CreateForLog(const ActionLog& log);
    BattleActionPointer CreateWeaponBattleAction(const ActionLog& log, WeaponAttackType type);
    BattleActionPointer CreateGrenadeBattleAction(const ActionLog& log);
    BattleActionPointer CreateJump(const ActionLog& log, EffectType effect);
    BattleActionPointer CreateRoundStartedAction();

    BattleGrid& grid_;
    int roundsToWin_ = Constants::SimulationRoundsMax;
};

/// Lets all living soldiers cheer.
BattleActionPointer CreateBattleFinishedAction(BattleGrid& grid);

}  // namespace kestrova::battle

#pragma once

#include "battle/field/battle_grid.h"
#include "battle/playback/battle_action.h"
#include "foundation/constants.h"

namespace kestrova::battle {

/// Says how each entry of a log is shown. The soldiers of a wave stand on the grid already.
class ActionsFactory {
public:
    explicit ActionsFactory(BattleGrid& grid) : grid_(grid) {}

    BattleActionPointer CreateAction(const ActionLog& log);

private:
    BattleActionPointer Choose(const ActionLog& log);
    BattleActionPointer CreateWeaponBattleAction(const ActionLog& log, WeaponAttackType type);
    BattleActionPointer CreateGrenadeBattleAction(const ActionLog& log);
    BattleActionPointer CreateJump(const ActionLog& log, EffectType effect);
    BattleActionPointer CreateRoundStart();

    BattleGrid& grid_;
    int roundsToWin_ = Constants::SimulationRoundsMax;
};

/// Everybody who is left cheers.
BattleActionPointer CreateBattleFinishedAction(BattleGrid& grid);

}  // namespace kestrova::battle

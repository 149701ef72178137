#pragma once

#include "battle/after_battle.h"
#include "battle/field/battle_visualizer.h"

namespace kestrova::battle {

/// Opens the screens of a battle one after the other: preparation and playback of each wave, then the results.
class BattlePresenter : public Component {
    COMPONENT(BattlePresenter, Component)
    static constexpr int Order = 5;  // after BattleVisualizer, which provides the battle

    void FirstFrame() override;

private:
    Routine PlayMusic();
    Routine PlayMusicAfterFanfare();
    void ListenToPreparation(BattleSquadPreparation& preparation);
    void SoldiersArranged();
    void WatchWave();
    void WaveShown();
    void SkipBattle();
    void ShowEnd(double delay);  // a second call does nothing
    Routine ShowEndSteps(double delay);
    BattleEnd DescribeEnd() const;

    std::shared_ptr<Battle> battle_;
    RoutineHandle music_;
    bool isArranged_ = false;  // whether all soldiers stand on their cells for the current wave
    bool isViewingFinished_ = false;
};

}  // namespace kestrova::battle

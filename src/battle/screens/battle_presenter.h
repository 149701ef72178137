#pragma once

#include "battle/after_battle.h"
#include "battle/field/battle_visualizer.h"

namespace kestrova::battle {

/// Leads through a battle: prepare, watch, prepare the next wave, and at last see what it has brought.
class BattlePresenter : public Component {
    COMPONENT(BattlePresenter, Component)
    static constexpr int Order = 5;  // the visualizer has its battle

    void FirstFrame() override;

private:
    Routine PlayMusic();
    void ListenToPreparation(SquadPreparation& preparation);
    void SoldiersArranged();
    void WatchWave();
    void WaveShown();
    void SkipBattle();
    void ShowEnd(double delay);  // once
    Routine LeadOn(double delay);
    BattleEnd DescribeEnd() const;

    std::shared_ptr<Battle> battle_;
    bool isArranged_ = false;  // everybody has come to the wave that is prepared
    bool isViewingFinished_ = false;
};

}  // namespace kestrova::battle

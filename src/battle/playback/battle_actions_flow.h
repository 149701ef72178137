#pragma once

#include "battle/playback/battle_action.h"
#include "engine/templates/fields.h"
#include "engine/core.h"
#include "foundation/random.h"

namespace kestrova::battle {

class BattleGrid;

/// Actions that happen at the same time.
struct ActionsSet {
    int Index = 0;
    std::vector<BattleActionPointer> Actions;
};
enum class LastWave { No, Yes };  // then everybody who is left cheers

/// The wave's log as it is shown, in order.
std::vector<ActionsSet> CreateActions(BattleGrid& grid, const SimulationInfo& simulation,
                                      LastWave isLastWave);

/// Shows one set after the other.
class BattleActionsFlow : public Component {
    COMPONENT(BattleActionsFlow, Component)
    Event<> Finished;  // everything has been shown
    Event<const ActionsSet&> SetStarted, SetShown;
    kestrova::Random Random;

    void StartExecution(std::vector<ActionsSet> actions);
    /// What happens now is shown to its end.
    void StopExecution() { isInterrupted_ = true; }
    bool IsFlowInterrupted() const { return isInterrupted_; }

private:
    Routine Play();
    Routine PlaySet(ActionsSet& set);

    std::vector<ActionsSet> actions_;
    bool isInterrupted_ = false;
    int setsBegun_ = 0;  // in all waves
};

}  // namespace kestrova::battle

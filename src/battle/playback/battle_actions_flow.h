#pragma once

#include "battle/playback/battle_action.h"
#include "engine/templates/fields.h"
#include "engine/core.h"
#include "foundation/random.h"

namespace kestrova::battle {

class BattleGrid;

/// Actions that are played back at the same time.
struct ActionsSet {
    int Index = 0;
    std::vector<BattleActionPointer> Actions;
};
enum class LastWave { No, Yes };  // after the last wave, the living soldiers cheer

/// Creates the actions that play back the wave's log, in order.
std::vector<ActionsSet> CreateActions(BattleGrid& grid, const SimulationInfo& simulation,
                                      LastWave isLastWave);

/// Plays back the sets of actions one after the other.
class BattleActionsFlow : public Component {
    COMPONENT(BattleActionsFlow, Component)
    Event<> Finished;  // all sets have been played back
    Event<const ActionsSet&> SetStarted, SetShown;
    kestrova::Random Random;

    void StartExecution(std::vector<ActionsSet> actions);
    /// Ends the playback after the current set.
    void StopExecution() { isInterrupted_ = true; }
    bool IsFlowInterrupted() const { return isInterrupted_; }

private:
    Routine Play();
    Routine PlaySet(ActionsSet& set);

    std::vector<ActionsSet> actions_;
    bool isInterrupted_ = false;
    int setsBegun_ = 0;  // counted over all waves
};

}  // namespace kestrova::battle

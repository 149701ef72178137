#pragma once

#include "engine/routine.h"
#include "foundation/battle/battle_log.h"

#include <functional>
#include <memory>

namespace kestrova::battle {

/// Plays back a log entry, or several entries that were combined.
class BattleAction {
public:
    explicit BattleAction(kestrova::ActionName name) : ActionName(name) {}
    BattleAction(const BattleAction&) = delete;
    virtual ~BattleAction() = default;

    const kestrova::ActionName ActionName;
    std::string DebugInfo;
    /// Text for the developers' log at the start of the action; empty: no log line.
    std::function<std::string()> Trace;
    /// Optional; called shortly before Execute, to show which soldier acts next.
    std::function<void()> Announce;

    bool IsDebugAction() const { return int(ActionName) > 999; }
    /// Whether the action starts without the short random delay
    virtual bool IsQuick() const { return false; }
    virtual bool CanCombineWithAction(const BattleAction&) const { return false; }
    /// Adds the other action's work to this one. Throws NotSupportedError if the action can't be combined.
    virtual void CombineWithAction(BattleAction& other);

    virtual Routine Execute() = 0;  // ends when the action has been played back
};

/// An action that calls a function.
class SimpleBattleAction : public BattleAction {
public:
    enum class Pace { Ordinary, Quick };
    SimpleBattleAction(kestrova::ActionName name, std::function<Routine()> show, Pace pace = Pace::Ordinary)
        : BattleAction(name), show_(std::move(show)), pace_(pace) {}

    bool IsQuick() const override { return pace_ == Pace::Quick; }
    Routine Execute() override { return show_(); }

private:
    std::function<Routine()> show_;
    Pace pace_;
};

/// Makes a routine out of a function that takes no time.
std::function<Routine()> MakeInstantRoutine(std::function<void()> show);

using BattleActionPointer = std::unique_ptr<BattleAction>;

struct IndexedBattleAction {
    BattleActionPointer Action;
    int Index = 0;  // index of its ActionLogsSet
};
/// Combines each action with those after it as long as possible. Removes debug actions.
std::vector<IndexedBattleAction> TryCombine(std::vector<IndexedBattleAction> actions);

}  // namespace kestrova::battle

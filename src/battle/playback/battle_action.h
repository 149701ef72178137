#pragma once

#include "engine/routine.h"
#include "foundation/battle/battle_log.h"

#include <functional>
#include <memory>

namespace kestrova::battle {

/// An entry of the log as it is shown, or several that look better as one.
class BattleAction {
public:
    explicit BattleAction(kestrova::ActionName name) : ActionName(name) {}
    BattleAction(const BattleAction&) = delete;
    virtual ~BattleAction() = default;

    const kestrova::ActionName ActionName;
    std::string DebugInfo;
    std::function<std::string()> Trace;  // for developers, when it begins; empty: nothing to tell
    std::function<void()> Announce;  // if it has one: in the breath before it, so that the eye finds who acts

    bool IsDebugAction() const { return int(ActionName) > 999; }
    virtual bool IsQuick() const { return false; }  // it need not be staggered with others
    virtual bool CanCombineWithAction(const BattleAction&) const { return false; }
    /// Does the other's work, too. Only for one that CanCombineWithAction accepts.
    virtual void CombineWithAction(BattleAction& other);

    virtual Routine Execute() = 0;  // to its end, on the battlefield
};

/// One that a function shows.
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

/// For what is over in a moment.
std::function<Routine()> AtOnce(std::function<void()> show);

using BattleActionPointer = std::unique_ptr<BattleAction>;

struct IndexedBattleAction {
    BattleActionPointer Action;
    int Index = 0;  // of the set that it belongs to
};
/// Lets each action take in those right after it that it can show as well. Actions that only developers see go.
std::vector<IndexedBattleAction> TryCombine(std::vector<IndexedBattleAction> actions);

}  // namespace kestrova::battle

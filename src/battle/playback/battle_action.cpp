#include "battle/playback/battle_action.h"

#include "foundation/errors.h"
#include "foundation/trace.h"

namespace kestrova::battle {

void BattleAction::CombineWithAction(BattleAction& other) {
    throw NotSupportedError(
        Format("Cannot combine action {0} with {1}. Action of type {0} cannot be combined with any other.",
               ActionName, other.ActionName));
}

static Routine CallAsRoutine(std::function<void()> show) {
    show();
    co_return;
}

std::function<Routine()> MakeInstantRoutine(std::function<void()> show) {
    return [show = std::move(show)] { return CallAsRoutine(show); };
}

template <class... Args>
static void Trace(std::string_view pattern, const Args&... arguments) {
    LogIfGroupActive(DebugGroup::POSTPROCESSOR, pattern, arguments...);
}

/// Logs that the last action can't be combined with the next one.
static void TraceEnd(const std::vector<IndexedBattleAction>& combined, const auto& next) {
    const auto last = combined.back().Action->ActionName;
    Trace("Can't combine {0} with {1}.", last, next);
    Trace("Put action {0} at the position {1}", last, combined.size() - 1);
}

std::vector<IndexedBattleAction> TryCombine(std::vector<IndexedBattleAction> actions) {
    Trace("Start actions' combining. Actions count: {0}", actions.size());
    std::vector<IndexedBattleAction> combined;
    for (std::size_t place = 0; place < actions.size(); ++place) {
        BattleAction& next = *actions[place].Action;
        BattleAction* const last = combined.empty() ? nullptr : combined.back().Action.get();
        const bool isSkipped = next.IsDebugAction();
        if (last)
            Trace(isSkipped ? "Action at index {0} is DebugAction" : "Get next action with index {0}", place);
        if (isSkipped) continue;
        if (last && last->CanCombineWithAction(next)) {
            Trace("Combine {0}, with {1}", last->ActionName, next.ActionName);
            last->CombineWithAction(next);
        } else {
            if (last) TraceEnd(combined, next.ActionName);
            combined.push_back(std::move(actions[place]));
        }
    }
    if (!combined.empty()) {
        Trace("No more actions to combine");
        TraceEnd(combined, "null");
    }
    Trace("Actions' combining finished. Combined actions count: {0}", combined.size());
    return combined;
}

}  // namespace kestrova::battle

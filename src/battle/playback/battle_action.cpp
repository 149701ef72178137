#include "battle/playback/battle_action.h"

#include "battle/playback/trace.h"
#include "foundation/errors.h"

namespace kestrova::battle {

void BattleAction::CombineWithAction(BattleAction& other) {
    throw NotSupportedError(
        Format("Cannot combine action {0} with {1}. Action of type {0} cannot be combined with any other.",
               ActionName, other.ActionName));
}

static Routine CallOnce(std::function<void()> show) {
    show();
    co_return;
}

std::function<Routine()> AtOnce(std::function<void()> show) {
    return [show = std::move(show)] { return CallOnce(show); };
}

/// The last one takes in no more.
static void TraceEnd(const std::vector<IndexedBattleAction>& combined, const std::string& next) {
    if (combined.empty()) return;
    const kestrova::ActionName last = combined.back().Action->ActionName;
    TraceIn(DebugGroup::POSTPROCESSOR, "Can't combine {0} with {1}.", last, next);
    TraceIn(DebugGroup::POSTPROCESSOR, "Put action {0} at the position {1}", last, combined.size() - 1);
}

std::vector<IndexedBattleAction> TryCombine(std::vector<IndexedBattleAction> actions) {
    TraceIn(DebugGroup::POSTPROCESSOR, "Start actions' combining. Actions count: {0}", actions.size());
    std::vector<IndexedBattleAction> combined;
    for (std::size_t place = 0; place < actions.size(); ++place) {
        BattleAction& next = *actions[place].Action;
        if (!combined.empty())
            TraceIn(DebugGroup::POSTPROCESSOR,
                    next.IsDebugAction() ? "Action at index {0} is DebugAction"
                                         : "Get next action with index {0}",
                    place);
        if (next.IsDebugAction()) continue;
        if (!combined.empty() && combined.back().Action->CanCombineWithAction(next)) {
            TraceIn(DebugGroup::POSTPROCESSOR, "Combine {0}, with {1}", combined.back().Action->ActionName,
                    next.ActionName);
            combined.back().Action->CombineWithAction(next);
            continue;
        }
        TraceEnd(combined, EnumName(next.ActionName));
        combined.push_back(std::move(actions[place]));
    }
    if (!combined.empty()) TraceIn(DebugGroup::POSTPROCESSOR, "No more actions to combine");
    TraceEnd(combined, "null");
    TraceIn(DebugGroup::POSTPROCESSOR, "Actions' combining finished. Combined actions count: {0}",
            combined.size());
    return combined;
}

}  // namespace kestrova::battle

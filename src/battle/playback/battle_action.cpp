#include "battle/playback/battle_action.h"

#include "foundation/errors.h"
#include "foundation/format.h"
#include "foundation/logger.h"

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

std::vector<IndexedBattleAction> TryCombine(std::vector<IndexedBattleAction> actions) {
    Logger::Log(Format("Start actions' combining. Actions count: {0}", actions.size()),
                DebugGroup::POSTPROCESSOR);
    std::vector<IndexedBattleAction> combined;
    for (IndexedBattleAction& each : actions) {
        if (each.Action->IsDebugAction()) continue;
        if (!combined.empty() && combined.back().Action->CanCombineWithAction(*each.Action))
            combined.back().Action->CombineWithAction(*each.Action);
        else combined.push_back(std::move(each));
    }
    Logger::Log(Format("Actions' combining finished. Combined actions count: {0}", combined.size()),
                DebugGroup::POSTPROCESSOR);
    return combined;
}

}  // namespace kestrova::battle

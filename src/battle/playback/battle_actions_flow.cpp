#include "battle/playback/battle_actions_flow.h"

#include "battle/playback/action_logs_set.h"
#include "battle/playback/actions_factory.h"
#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "foundation/trace.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattleActionsFlow)

/// Null if the entry can't be played back, e.g. because its soldier is missing. The other entries are still played.
static BattleActionPointer TryCreate(ActionsFactory& factory, const ActionLog& log) {
    try {
        return factory.CreateAction(log);
    } catch (const std::exception& error) {
        Logger::LogError(Format("{0} cannot be shown: {1}", log.ActionName, error.what()),
                         DebugGroup::BATTLE);
        return nullptr;
    }
}

std::vector<ActionsSet> CreateActions(BattleGrid& grid, const SimulationInfo& simulation,
                                      LastWave isLastWave) {
    std::vector<ActionLog> logs;
    for (const ActionLog& log : simulation.ActionLogs)
        for (ActionLog& each : log.Flatten()) logs.push_back(std::move(each));

    ActionsFactory factory(grid);
    std::vector<IndexedBattleAction> actions;
    int index = 0;
    for (const ActionLogsSet& set : GroupLogs(logs)) {
        for (const ActionLog& log : set.Logs())
            if (BattleActionPointer action = TryCreate(factory, log))
                actions.push_back({std::move(action), index});
        ++index;
    }
    std::map<int, ActionsSet> sets;
    for (IndexedBattleAction& each : TryCombine(std::move(actions))) {
        sets[each.Index].Index = each.Index;
        sets[each.Index].Actions.push_back(std::move(each.Action));
    }
    std::vector<ActionsSet> ordered;
    for (auto& [number, set] : sets) ordered.push_back(std::move(set));
    if (isLastWave == LastWave::Yes)
        ordered.emplace_back().Actions.push_back(CreateBattleFinishedAction(grid));
    return ordered;
}

void BattleActionsFlow::StartExecution(std::vector<ActionsSet> actions) {
    actions_ = std::move(actions);
    isInterrupted_ = false;
    Logger::Log(Format("Initialize actions flow. Actions count: {0}", actions_.size()), DebugGroup::BATTLE);
    StartRoutine(Play());
}

/// Writes the action's text to the log. An exception is only logged: the action is played back in any case.
static void Trace(const BattleAction& action) {
    if (!action.Trace || !Logger::IsGroupActive(DebugGroup::ACTIONS_EXECUTION)) return;
    RunGuarded(
        [&] {
            if (const std::string text = action.Trace(); !text.empty())
                Logger::Log(text, DebugGroup::ACTIONS_EXECUTION);
        },
        [] { return "The trace of a battle"; });
}

Routine BattleActionsFlow::Play() {
    for (ActionsSet& set : actions_) {
        SetStarted.Raise(set);
        co_await PlaySet(set);
        SetShown.Raise(set);
        if (isInterrupted_) co_return;
        for (const auto& each : BattleGrid::Instance()->AliveSoldiers()) each->FaceNearestEnemy();
    }
    Finished.Raise();
}

static std::string ListActions(const ActionsSet& set) {
    std::string text = Format("ActionsCount == {0}\n", set.Actions.size());
    int number = 0;
    for (const BattleActionPointer& action : set.Actions)
        text += Format("#{0} - {1} \n", ++number, action->DebugInfo);
    return text;
}

/// Starts the actions of a set one after the other, each after a short random delay, and waits until all have ended.
Routine BattleActionsFlow::PlaySet(ActionsSet& set) {
    constexpr float longestStagger = Constants::ActionsContext::MAX_ACTION_EXECUTION_DELAY;
    std::vector<RoutineHandle> running;
    Logger::Log(Format("Execute actions set {0} with {1} actions", set.Index, set.Actions.size()),
                DebugGroup::ASYNCHRONOUS_BATTLE);
    Logger::Log(Format("Current action number {0}", ++setsBegun_), DebugGroup::BATTLE);
    Logger::Log(ListActions(set), DebugGroup::BATTLE);
    for (const BattleActionPointer& action : set.Actions) {
        if (action->Announce) action->Announce();
        if (!action->IsQuick())
            co_await Seconds(Random.Range(0.f, longestStagger / float(set.Actions.size())));
        Trace(*action);
        // Execute is called inside the new routine, so that an exception ends only this action.
        running.push_back(StartRoutine([&action]() -> Routine {
            co_await action->Execute();
            LogIfGroupActive(DebugGroup::ACTIONS_EXECUTION, "Action finished: {0}", action->ActionName);
        }));
    }
    co_await Until([&] { return std::ranges::none_of(running, &RoutineHandle::IsRunning); });
}

}  // namespace kestrova::battle

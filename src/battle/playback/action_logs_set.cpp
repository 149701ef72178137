#include "battle/playback/action_logs_set.h"

#include "foundation/json/value.h"

namespace kestrova::battle {

static bool CanBeCombined(ActionName name) {
    using enum ActionName;
    return name == Move || name == WeaponReload || name == Regeneration || name == ParameterBonus ||
           name == Teleportation || name == ExperienceChanged;
}

static Position TargetOf(const ActionLog& move) {
    return *move.Parameters.GetParameter<Ref<Position>>(LogKey::Position);
}

ActionLogsSet::ActionLogsSet(const ActionLog& first) : canBeCombined_(CanBeCombined(first.ActionName)) {
    AddLog(first);
}

void ActionLogsSet::AddLog(const ActionLog& log) {
    logs_.push_back(log);
    actors_.push_back(log.SoldierId);
    if (log.ActionName == ActionName::Move) targets_[log.SoldierId] = TargetOf(log);
}

bool ActionLogsSet::IsDependent(const ActionLog& log) const {
    if (!CanBeCombined(log.ActionName) || !canBeCombined_) return true;
    if (std::ranges::count(actors_, log.SoldierId)) return true;
    return log.ActionName == ActionName::Move &&
           std::ranges::any_of(targets_, [&](const auto& each) { return each.second == TargetOf(log); });
}

std::vector<ActionLogsSet> GroupLogs(const std::vector<ActionLog>& logs) {
    std::vector<ActionLogsSet> sets;
    for (const ActionLog& log : logs) {
        std::size_t place = sets.size();  // right after the last set that it depends on
        while (place > 0 && !sets[place - 1].IsDependent(log)) --place;
        if (place == sets.size()) sets.emplace_back(log);
        else sets[place].AddLog(log);
    }
    return sets;
}

}  // namespace kestrova::battle

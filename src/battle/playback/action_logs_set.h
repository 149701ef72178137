#pragma once

#include "foundation/battle/battle_log.h"

#include <map>

namespace kestrova::battle {

/// Log entries that can be played back at the same time.
class ActionLogsSet {
public:
    explicit ActionLogsSet(const ActionLog& first);

    const std::vector<ActionLog>& Logs() const { return logs_; }
    void AddLog(const ActionLog& log);
    /// Whether the entry must be played after this set: both have the same soldier or target cell, or one of them can't
    /// be combined with others.
    bool IsDependent(const ActionLog& log) const;

private:
    std::vector<ActionLog> logs_;
    std::vector<std::optional<SoldierIdentity>> actors_;
    std::map<std::optional<SoldierIdentity>, Position> targets_;  // cells of the moves in this set
    bool canBeCombined_;
};

/// Groups the log into sets. Each entry joins the set after the last set on which it depends.
std::vector<ActionLogsSet> GroupLogs(const std::vector<ActionLog>& logs);

}  // namespace kestrova::battle

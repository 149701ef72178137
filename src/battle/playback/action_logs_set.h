#pragma once

#include "foundation/battle/battle_log.h"

#include <map>

namespace kestrova::battle {

/// Entries of the log that can be seen at the same time.
class ActionLogsSet {
public:
    explicit ActionLogsSet(const ActionLog& first);

    const std::vector<ActionLog>& Logs() const { return logs_; }
    void AddLog(const ActionLog& log);
    /// It has to wait for this set: both are about the same soldier or cell, or one of them wants all attention.
    bool IsDependent(const ActionLog& log) const;

private:
    std::vector<ActionLog> logs_;
    std::vector<std::optional<SoldierIdentity>> actors_;
    std::map<std::optional<SoldierIdentity>, Position> targets_;  // of those who walk
    bool canBeCombined_;
};

/// Each entry comes as early as it can without changing what happens.
std::vector<ActionLogsSet> GroupLogs(const std::vector<ActionLog>& logs);

}  // namespace kestrova::battle

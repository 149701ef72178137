#pragma once

#include "foundation/date_time.h"
#include "foundation/dictionary.h"

namespace kestrova::base {

/// When somebody last asked for each soldier: of those that do not fit into a room, the others are seen longer.
class SoldierSlotsUsageStorage {
public:
    SoldierSlotsUsageStorage();

    void UseSoldier(int soldierId);
    DateTime GetSoldierUsageTimestamp(int soldierId) const;  // never: DateTime()

private:
    Dictionary<int, DateTime> usageTimestamps_;
};

}  // namespace kestrova::base

#pragma once

#include "foundation/date_time.h"
#include "foundation/dictionary.h"

namespace kestrova::base {

/// Remembers when each soldier was last shown. If a room has too few slots, the soldier who was shown longest ago loses
/// his slot.
class SoldierSlotsUsageStorage {
public:
    SoldierSlotsUsageStorage();

    void UseSoldier(int soldierId);
    DateTime GetSoldierUsageTimestamp(int soldierId) const;  // DateTime() if never

private:
    Dictionary<int, DateTime> usageTimestamps_;
};

}  // namespace kestrova::base

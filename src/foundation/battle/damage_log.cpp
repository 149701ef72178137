#include "foundation/battle/damage_log.h"

#include "foundation/game/record_spaces.h"
#include "foundation/json/register_record.h"

namespace kestrova {

REGISTER_RECORD_IN(SimulationSpace, DamageEffectLog)
REGISTER_RECORD_IN(SimulationSpace, DamageLogItem)
REGISTER_RECORD_IN(SimulationSpace, DamageLog)
REGISTER_RECORD_IN(SimulationSpace, HealLogItem)
REGISTER_RECORD_IN(SimulationSpace, HealLog)
REGISTER_RECORD_IN(SimulationSpace, Impact)
REGISTER_RECORD_IN(SimulationSpace, ImpactCollection)
REGISTER_RECORD_IN(SimulationSpace, PoisonCloudLogItem)

const DamageLogItem* DamageLog::GetItem(SoldierIdentity soldierId, int shotIndex) const {
    for (const DamageLogItem& item : Items)
        if (item.SoldierId == soldierId && item.ShotIndex == shotIndex) return &item;
    return nullptr;
}

std::vector<DamageLogItem> DamageLog::GetItems(int shotIndex) const {
    std::vector<DamageLogItem> items;
    std::ranges::copy_if(Items, std::back_inserter(items),
                         [&](const DamageLogItem& item) { return item.ShotIndex == shotIndex; });
    return items;
}

}  // namespace kestrova

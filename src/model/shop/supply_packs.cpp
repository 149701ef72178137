#include "model/shop/supply_packs.h"

#include "foundation/device_clock.h"

#include <algorithm>

namespace kestrova::model {

bool SupplyPacks::IsSupplyPackActive(configuration::SupplyPackName name, TimeSpan duration) const {
    return std::ranges::any_of(packs_, [&](const SupplyPackData& pack) {
        return pack.Name == name && UtcNow() - pack.ActivatedAt < duration;
    });
}

}  // namespace kestrova::model

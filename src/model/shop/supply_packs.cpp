#include "model/shop/supply_packs.h"

#include "foundation/server_time.h"

#include <algorithm>

namespace kestrova::model {

bool SupplyPacks::IsSupplyPackActive(configuration::SupplyPackName name, TimeSpan duration) const {
    return std::ranges::any_of(packs_, [&](const SupplyPackData& pack) {
        return pack.Name == name && ServerTime::UtcNow() - pack.ActivatedAt < duration;
    });
}

}  // namespace kestrova::model

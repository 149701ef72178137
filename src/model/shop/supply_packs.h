#pragma once

#include "records/shop_data.h"

namespace kestrova::model {

/// Purchased packs whose content is delivered in daily parts.
class SupplyPacks {
public:
    const std::vector<SupplyPackData>& Packs() const { return packs_; }
    void UpdateData(const SupplyPackProgressData& data) { packs_ = data.SupplyPacks; }
    /// Whether the pack was activated less than `duration` ago.
    bool IsSupplyPackActive(configuration::SupplyPackName name, TimeSpan duration) const;

private:
    std::vector<SupplyPackData> packs_;
};

}  // namespace kestrova::model

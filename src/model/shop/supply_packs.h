#pragma once

#include "records/shop_data.h"

namespace kestrova::model {

/// The packs whose parts arrive day by day.
class SupplyPacks {
public:
    const std::vector<SupplyPackData>& Packs() const { return packs_; }
    void UpdateData(const SupplyPackProgressData& data) { packs_ = data.SupplyPacks; }
    /// Activated less than that ago.
    bool IsSupplyPackActive(configuration::SupplyPackName name, TimeSpan duration) const;

private:
    std::vector<SupplyPackData> packs_;
};

}  // namespace kestrova::model

#pragma once

#include "foundation/game/room.h"
#include "shop/products/shop_product.h"

namespace kestrova::configuration {
struct RoomImprovementParameter;
}
namespace kestrova::model {
struct RoomImprovement;
}

namespace kestrova::shop {

/// The next level of a room improvement in the base.
class RoomImprovementProduct : public ShopProduct {
public:
    explicit RoomImprovementProduct(RoomImprovementName improvement)
        : ShopProduct("", ShopProductType::Upgrade), ImprovementName(improvement) {}

    const RoomImprovementName ImprovementName;

    kestrova::Price Price() const override;
    std::string Name() const override;
    ProductLook Look() const override;
    bool CanAcquire() const override;
    std::vector<int> SortKey() const override;
    Ref<ShopNewArrivalIdentity> NewArrivalIdentity() const override;
    ui::Question Question() const override;
    std::string Hint() const override;

    bool IsFullyUpgraded() const;
    bool IsRequirementSatisfied() const;

protected:
    void StartAcquiring() override;

private:
    const model::RoomImprovement& Improvement() const;
    RoomName Room() const;  // the room that contains the improvement
    std::string DescribeParameters() const;
    std::string ValueOf(const configuration::RoomImprovementParameter& parameter) const;
};

std::string GetImprovementDisplayName(RoomImprovementName improvement);
/// Formats a parameter's value: "1,234.57". The speed factor of MilitaryMedicine is shown in percent.
std::string GetParameterString(RoomImprovementName improvement, RoomImprovementParameterName parameter,
                               double value);

}  // namespace kestrova::shop

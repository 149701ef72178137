#include "foundation/game/price.h"

#include "foundation/text_utils.h"

namespace kestrova {

Price::Price(PriceType type, Decimal amount)
    : Type(type), Amount(amount), Formatted(InGroupsOfThree(amount.ToInt32())) {}

Price Price::FromMoney(Money money) {
    return money.Real >= 1 ? Price(PriceType::Gold, money.Real) : Price(PriceType::Cash, money.Virtual);
}

Price Price::FromPlayerResource(const PlayerResource& resource) {
    const Price price = FromMoney(resource.Money);
    return price.IsZero() ? Price(PriceType::Stars, resource.SkillPoints) : price;
}

Money Price::GetMoneyPrice() const {
    if (Type == PriceType::Gold) return {Amount.ToInt32(), 0};
    if (Type == PriceType::Cash) return {0, Amount.ToInt32()};
    return {};
}

}  // namespace kestrova

#include "foundation/game/price.h"

#include <cstdint>

namespace kestrova {

namespace {

std::string InGroupsOfThree(std::int32_t number) {
    std::string text = std::to_string(number);
    const int firstDigit = number < 0 ? 1 : 0;
    for (int place = int(text.size()) - 3; place > firstDigit; place -= 3)
        text.insert(std::size_t(place), 1, ',');
    return text;
}

}  // namespace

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

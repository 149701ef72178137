#pragma once

#include "foundation/decimal.h"
#include "foundation/game/player_resource.h"

namespace kestrova {

ENUM(PriceType, RealCurrency = 1, Gold, Cash, Stars, SoldierExperience)

/// A price and its text. The default is free.
struct Price {
    Price() = default;
    Price(PriceType type, Decimal amount);  // the text is "1,234,567", without decimals
    Price(PriceType type, Decimal amount, std::string formatted)
        : Type(type), Amount(amount), Formatted(std::move(formatted)) {}

    /// The price in gold if the amount contains gold, otherwise in cash.
    static Price FromMoney(Money money);
    /// In gold or cash; in stars if `resource` has neither
    static Price FromPlayerResource(const PlayerResource& resource);
    /// The price as Money. Zero if it is in another currency than gold or cash.
    Money GetMoneyPrice() const;

    bool IsZero() const { return Amount == Decimal(0); }
    /// Compares the type first, then the amount, and ignores the text.
    friend std::strong_ordering operator<=>(const Price& a, const Price& b) {
        return a.Type != b.Type ? a.Type <=> b.Type : a.Amount <=> b.Amount;
    }
    friend bool operator==(const Price& a, const Price& b) { return (a <=> b) == 0; }

    PriceType Type{};
    Decimal Amount;
    std::string Formatted;
};

}  // namespace kestrova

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

    /// Gold if the amount has any, otherwise cash
    static Price FromMoney(Money money);
    static Price FromPlayerResource(const PlayerResource& resource);  // stars if it has neither gold nor cash
    /// Zero if the price is neither gold nor cash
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

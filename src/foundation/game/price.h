#pragma once

#include "foundation/decimal.h"
#include "foundation/game/player_resource.h"

namespace kestrova {

ENUM(PriceType, RealCurrency = 1, Gold, Cash, Stars, SoldierExperience)

/// What something costs, and how that is written. A new one is free.
struct Price {
    Price() = default;
    Price(PriceType type, Decimal amount);  // "1,234,567": whole numbers only
    Price(PriceType type, Decimal amount, std::string formatted)
        : Type(type), Amount(amount), Formatted(std::move(formatted)) {}

    static Price FromMoney(Money money);                              // gold if there is any, else cash
    static Price FromPlayerResource(const PlayerResource& resource);  // stars where it asks for no money
    Money GetMoneyPrice() const;                                      // nothing for other kinds

    bool IsZero() const { return Amount == Decimal(0); }
    /// By kind, then by amount; the text plays no part.
    friend std::strong_ordering operator<=>(const Price& a, const Price& b) {
        return a.Type != b.Type ? a.Type <=> b.Type : a.Amount <=> b.Amount;
    }
    friend bool operator==(const Price& a, const Price& b) { return (a <=> b) == 0; }

    PriceType Type{};
    Decimal Amount;
    std::string Formatted;
};

}  // namespace kestrova

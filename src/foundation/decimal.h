#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace kestrova {

/// An exact decimal number of up to 18 digits, for real money: 4.99 stays 4.99.
class Decimal {
public:
    constexpr Decimal() = default;
    constexpr Decimal(std::int32_t whole) : units_(whole) {}
    static Decimal FromDouble(double value, int decimals);  // rounds, exact halves to the even neighbour

    double ToDouble() const;
    std::int32_t ToInt32() const;  // truncates the fraction; throws OverflowError beyond 32 bits

    Decimal operator+(Decimal b) const;
    Decimal operator-(Decimal b) const { return *this + Decimal(-b.units_, b.scale_); }
    /// Comparing the members suffices, because equal numbers have equal members
    bool operator==(const Decimal&) const = default;
    std::strong_ordering operator<=>(const Decimal& b) const;

private:
    friend std::string ToText(Decimal);
    friend bool Parse(std::string_view, Decimal&);
    constexpr Decimal(std::int64_t units, int scale) : units_(units), scale_(scale) {}

    std::int64_t units_ = 0;  // the value is units_ / 10^scale_, without trailing zeros in the fraction
    int scale_ = 0;
};

std::string ToText(Decimal);                         // "4.99"
bool Parse(std::string_view text, Decimal& result);  // false: not a number, or more than 18 digits

}  // namespace kestrova

#include "foundation/decimal.h"

#include "foundation/errors.h"

#include <charconv>
#include <cmath>

namespace kestrova {

namespace {

__extension__ using Wide = __int128;

constexpr int MostDigits = 18;
constexpr Wide Limit = 1'000'000'000'000'000'000;  // the smallest number with 19 digits

[[noreturn]] void ThrowOverflow() { throw OverflowError("Arithmetic operation resulted in an overflow."); }

Wide Shifted(std::int64_t units, int digits) {
    Wide shifted = units;
    while (digits-- > 0) shifted *= 10;
    return shifted;
}

/// Removes trailing zeros of the fraction, so that equal numbers have equal members. Returns false if the number has
/// more than 18 digits.
bool Normalize(Wide& units, int& scale) {
    for (; scale > 0 && units % 10 == 0; --scale) units /= 10;
    for (; scale < 0; ++scale) {
        units *= 10;
        if (units >= Limit || units <= -Limit) return false;
    }
    return scale <= MostDigits && units < Limit && units > -Limit;
}

}  // namespace

Decimal Decimal::FromDouble(double value, int decimals) {
    const double rounded = std::nearbyint(value * std::pow(10.0, decimals));
    if (!(std::abs(rounded) < double(Limit))) ThrowOverflow();
    Wide units = std::int64_t(rounded);
    if (!Normalize(units, decimals)) ThrowOverflow();
    return {std::int64_t(units), decimals};
}

double Decimal::ToDouble() const { return double(units_) / std::pow(10.0, scale_); }

std::int32_t Decimal::ToInt32() const {
    std::int64_t whole = units_;
    for (int i = 0; i < scale_; ++i) whole /= 10;
    if (whole != std::int32_t(whole)) ThrowOverflow();
    return std::int32_t(whole);
}

Decimal Decimal::operator+(Decimal b) const {
    int scale = std::max(scale_, b.scale_);
    Wide sum = Shifted(units_, scale - scale_) + Shifted(b.units_, scale - b.scale_);
    if (!Normalize(sum, scale)) ThrowOverflow();
    return {std::int64_t(sum), scale};
}

std::strong_ordering Decimal::operator<=>(const Decimal& b) const {
    const int scale = std::max(scale_, b.scale_);
    const Wide left = Shifted(units_, scale - scale_), right = Shifted(b.units_, scale - b.scale_);
    if (left == right) return std::strong_ordering::equal;
    return left < right ? std::strong_ordering::less : std::strong_ordering::greater;
}

std::string ToText(Decimal number) {
    std::string text = std::to_string(std::abs(number.units_));
    if (const auto scale = std::size_t(number.scale_)) {
        if (text.size() <= scale) text.insert(0, scale + 1 - text.size(), '0');
        text.insert(text.size() - scale, 1, '.');
    }
    return number.units_ < 0 ? '-' + text : text;
}

bool Parse(std::string_view text, Decimal& result) {
    const bool isNegative = text.starts_with('-');
    if (isNegative) text.remove_prefix(1);

    int exponent = 0;
    if (const std::size_t e = text.find_first_of("eE"); e != text.npos) {
        std::string_view power = text.substr(e + 1);
        if (power.starts_with('+')) power.remove_prefix(1);
        const auto [end, error] = std::from_chars(power.data(), power.data() + power.size(), exponent);
        if (error != std::errc{} || end != power.data() + power.size() || std::abs(exponent) > 100)
            return false;
        text = text.substr(0, e);
    }
    const std::size_t point = text.find('.');
    if (point != text.npos) text = text.substr(0, text.find_last_not_of('0') + 1);  // "4.9900" is "4.99"

    Wide units = 0;
    int scale = -exponent;
    bool hasDigit = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (i == point && hasDigit) continue;
        if (text[i] < '0' || text[i] > '9' || units >= Limit) return false;
        units = units * 10 + (text[i] - '0');
        scale += i > point;
        hasDigit = true;
    }
    if (!hasDigit || !Normalize(units, scale)) return false;
    result = {std::int64_t(isNegative ? -units : units), scale};
    return true;
}

}  // namespace kestrova

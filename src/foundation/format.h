#pragma once

#include "foundation/enum.h"

#include <array>
#include <concepts>
#include <span>
#include <string>
#include <string_view>

namespace kestrova {

std::string ToText(bool);   // "True", "False"
std::string ToText(float);  // the shortest text that reads back as the same number: "0.1", "1E+20"
std::string ToText(double);

/// One value for Format: a text, a number, a named enumeration, or any type with a ToText function beside it.
class FormatArgument {
public:
    FormatArgument(std::string_view text) : text_(text) {}
    FormatArgument(const std::string& text) : text_(text) {}
    FormatArgument(const char* text) : text_(text) {}
    template <std::integral T>
        requires(!std::same_as<T, bool> && !std::same_as<T, char>)
    FormatArgument(T number) : text_(std::to_string(number)), kind_(Kind::Whole), number_(double(number)) {}
    template <std::floating_point T>
    FormatArgument(T number) : text_(ToText(number)), kind_(Kind::Fraction), number_(double(number)) {}
    template <NamedEnum E>
    FormatArgument(E value) : text_(EnumName(value)) {}
    template <class T>
        requires(!NamedEnum<T> && (!std::is_arithmetic_v<T> || std::same_as<T, bool>)) &&
                requires(const T& value) {
                    { ToText(value) } -> std::same_as<std::string>;
                }
    FormatArgument(const T& value) : text_(ToText(value)) {}

    /// Appends the value in a style such as "00" or "F1". Returns false if the style is unknown or does not suit the
    /// value.
    bool AppendTo(std::string& out, std::string_view style) const;

private:
    enum class Kind { Text, Whole, Fraction };

    std::string text_;
    Kind kind_ = Kind::Text;
    double number_ = 0;
};

/// Like Format, for a number of arguments that is known only at run time.
std::string FormatAll(std::string_view pattern, std::span<const FormatArgument> arguments);

/// Fills a pattern that comes from code, data or translations: Format("{0} of {1}", 3, 10) is "3 of 10". {0:00} writes
/// at least two digits, and {0:F1} rounds to one decimal, exact halves to the even neighbour. {{ and }} write a single
/// brace. Throws FormatError for a missing argument, an unpaired brace or an unknown style. Unused arguments are
/// allowed.
template <class... Args>
std::string Format(std::string_view pattern, const Args&... arguments) {
    return FormatAll(pattern, std::array<FormatArgument, sizeof...(Args)>{FormatArgument(arguments)...});
}

}  // namespace kestrova

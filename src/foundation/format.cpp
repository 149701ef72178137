#include "foundation/format.h"

#include "foundation/errors.h"

#include <charconv>
#include <cmath>

namespace kestrova {

namespace {

template <class T>
std::string ShortestText(T number) {
    if (std::isnan(number)) return "NaN";
    if (std::isinf(number)) return number < 0 ? "-Infinity" : "Infinity";
    const T size = std::abs(number);
    const bool isPlain = size == 0 || (size >= T(1e-5) && size < T(1e15));
    char text[64];
    char* const end = std::to_chars(text, std::end(text), number,
                                    isPlain ? std::chars_format::fixed : std::chars_format::scientific)
                          .ptr;
    std::string result(text, end);
    if (const std::size_t e = result.find('e'); e != result.npos) result[e] = 'E';
    return result;
}

/// A placeholder of a pattern, without its braces: "0" or "1:F1".
struct Placeholder {
    std::size_t Argument = 0;
    std::string_view Style;
};

bool ReadPlaceholder(std::string_view text, Placeholder& place) {
    const std::size_t colon = std::min(text.find(':'), text.size());
    const auto [end, error] = std::from_chars(text.data(), text.data() + colon, place.Argument);
    place.Style = text.substr(std::min(colon + 1, text.size()));
    return error == std::errc{} && end == text.data() + colon;
}

}  // namespace

std::string ToText(bool value) { return value ? "True" : "False"; }
std::string ToText(float number) { return ShortestText(number); }
std::string ToText(double number) { return ShortestText(number); }

bool FormatArgument::AppendTo(std::string& out, std::string_view style) const {
    if (style.empty()) {
        out += text_;
        return true;
    }
    if (kind_ == Kind::Whole && style.find_first_not_of('0') == style.npos) {
        const std::string_view digits = std::string_view(text_).substr(text_.starts_with('-'));
        if (digits.size() != text_.size()) out += '-';
        if (digits.size() < style.size()) out.append(style.size() - digits.size(), '0');
        out += digits;
        return true;
    }
    const bool isFixed = style.size() == 2 && style[0] == 'F' && style[1] >= '0' && style[1] <= '9';
    if (kind_ == Kind::Text || !isFixed) return false;
    char text[400];  // the largest double has 309 digits
    out.append(text,
               std::to_chars(text, std::end(text), number_, std::chars_format::fixed, style[1] - '0').ptr);
    return true;
}

std::string FormatAll(std::string_view pattern, std::span<const FormatArgument> arguments) {
    const auto fail = [&](std::string_view why) {
        throw FormatError(std::string(why) + " Pattern: \"" + std::string(pattern) +
                          "\", arguments: " + std::to_string(arguments.size()));
    };
    std::string out;
    out.reserve(pattern.size() + 16 * arguments.size());
    for (std::size_t i = 0; i < pattern.size();) {
        const std::size_t brace = std::min(pattern.find_first_of("{}", i), pattern.size());
        out += pattern.substr(i, brace - i);
        if (brace == pattern.size()) break;
        if (pattern.substr(brace + 1).starts_with(pattern[brace])) {
            out += pattern[brace];
            i = brace + 2;
            continue;
        }
        const std::size_t close = pattern.find('}', brace);
        if (pattern[brace] == '}' || close == pattern.npos) fail("A brace stands alone.");
        Placeholder place;
        if (!ReadPlaceholder(pattern.substr(brace + 1, close - brace - 1), place))
            fail("A place has no number.");
        if (place.Argument >= arguments.size()) fail("An argument is missing.");
        if (!arguments[place.Argument].AppendTo(out, place.Style))
            fail("Unknown style \"" + std::string(place.Style) + "\".");
        i = close + 1;
    }
    return out;
}

}  // namespace kestrova

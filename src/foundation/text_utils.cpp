#include "foundation/text_utils.h"

#include "foundation/decimal.h"

#include "foundation/errors.h"
#include "foundation/format.h"
#include "foundation/number_separators.h"
#include "foundation/utf8.h"

#include <algorithm>
#include <set>

namespace kestrova {

int RandomExcept(Random& random, int min, int max, const std::vector<int>& exclusiveInts) {
    std::set<int> excluded;
    for (const int each : exclusiveInts)
        if (min <= each && each <= max) excluded.insert(each);
    const int left = max - min + 1 - int(excluded.size());
    if (left <= 0)
        throw ArgumentError(
            Format("Range [{0},{1}] completely belongs to the set of integers, defined by the array of "
                   "integers, which mustn't be returned by this method.",
                   min, max));
    int value = min + random.Range(0, left);
    // `excluded` is sorted: skip each excluded number that is not above the result
    for (const int each : excluded)
        if (each <= value) ++value;
    return value;
}

std::string ToRoman(int number) {
    constexpr std::pair<int, const char*> numerals[] = {
        {1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"}, {90, "XC"}, {50, "L"},
        {40, "XL"},  {10, "X"},   {9, "IX"},  {5, "V"},    {4, "IV"},  {1, "I"}};
    std::string text;
    for (const auto& [value, numeral] : numerals)
        for (; number >= value; number -= value) text += numeral;
    return text;
}

std::string InGroupsOfThree(int number) {
    std::string text = std::to_string(number);
    const int firstDigit = number < 0 ? 1 : 0;
    for (int place = int(text.size()) - 3; place > firstDigit; place -= 3)
        text.insert(std::size_t(place), CurrentNumberSeparators().Thousands);
    return text;
}

std::string InGroupsOfThree(double number) {
    const std::string text = ToText(Decimal::FromDouble(number, 2));
    const std::size_t point = std::min(text.find('.'), text.size());
    const std::string whole = InGroupsOfThree(std::stoi(text.substr(0, point)));
    // The whole part of "-0.5" is 0, which has lost the sign
    const bool isSignLost = text.starts_with('-') && !whole.starts_with('-');
    return (isSignLost ? "-" : "") + whole + LocalizeDecimalPoint(text.substr(point));
}

std::string Truncate(std::string_view text, int maxLength, std::string_view suffix) {
    if (maxLength < 1) throw ArgumentError("Maximum length must be greater than zero.", "maxLength");
    const std::u32string end = DecodeUtf8(suffix);
    if (int(end.size()) >= maxLength)
        throw ArgumentError("Length of suffix string is greater or equal to maximumLength");
    std::u32string characters = DecodeUtf8(text);
    if (int(characters.size()) <= maxLength) return std::string(text);
    characters.resize(std::size_t(maxLength) - end.size());
    while (!characters.empty() && (characters.back() == ' ' || characters.back() == '\n'))
        characters.pop_back();
    return EncodeUtf8(characters + end);
}

std::string UrlEncode(std::string_view text) {
    constexpr std::string_view plain = "-_.~", digits = "0123456789ABCDEF";
    std::string encoded;
    for (const char letter : text) {
        const auto byte = std::uint8_t(letter);
        const bool isPlain = (byte >= 'a' && byte <= 'z') || (byte >= 'A' && byte <= 'Z') ||
                             (byte >= '0' && byte <= '9') || plain.find(letter) != plain.npos;
        if (isPlain) encoded += letter;
        else encoded.append({'%', digits[byte >> 4], digits[byte & 15]});
    }
    return encoded;
}

std::string Join(const std::vector<std::string>& texts, std::string_view separator) {
    std::string joined;
    for (const std::string& text : texts) {
        if (&text != texts.data()) joined += separator;
        joined += text;
    }
    return joined;
}

std::string ToLower(std::string text) {
    for (char& letter : text)
        if (letter >= 'A' && letter <= 'Z') letter = char(letter - 'A' + 'a');
    return text;
}

}  // namespace kestrova

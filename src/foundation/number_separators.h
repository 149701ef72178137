#pragma once

#include <string>
#include <string_view>

namespace kestrova {

/// The separators in numbers that the player reads. Requests and the log use ToText, which has none.
struct NumberSeparators {
    std::string_view Thousands, Decimals;
};

const NumberSeparators& CurrentNumberSeparators();
void SetNumberLanguage(std::string_view code);
std::string LocalizeDecimalPoint(std::string number);  // "4.99" is "4,99" in German

}  // namespace kestrova

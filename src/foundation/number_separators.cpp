#include "foundation/number_separators.h"

#include <atomic>

namespace kestrova {

namespace {

// Other languages than English read "4,012" as a decimal number. U+202F is a narrow space without a line break.
constexpr NumberSeparators english{",", "."}, others{"\u202f", ","};

std::atomic<const NumberSeparators*> shown =
    &english;  // atomic: the local server's thread formats prices, too

}  // namespace

const NumberSeparators& CurrentNumberSeparators() { return *shown; }
void SetNumberLanguage(std::string_view code) { shown = code == "en" ? &english : &others; }

std::string LocalizeDecimalPoint(std::string number) {
    const std::size_t point = number.find('.');
    return point == number.npos ? number : number.replace(point, 1, CurrentNumberSeparators().Decimals);
}

}  // namespace kestrova

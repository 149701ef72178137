#include "foundation/number_separators.h"

#include <atomic>

namespace kestrova {

namespace {

// In all languages but English, the comma separates decimals: "4,012" would be read as about 4. U+202F is a narrow
// no-break space.
constexpr NumberSeparators english{",", "."}, others{"\u202f", ","};

// Atomic, because the thread of the local server formats prices, too.
std::atomic<const NumberSeparators*> shown = &english;

}  // namespace

const NumberSeparators& CurrentNumberSeparators() { return *shown; }
void SetNumberLanguage(std::string_view code) { shown = code == "en" ? &english : &others; }

std::string LocalizeDecimalPoint(std::string number) {
    const std::size_t point = number.find('.');
    return point == number.npos ? number : number.replace(point, 1, CurrentNumberSeparators().Decimals);
}

}  // namespace kestrova

#include "foundation/number_marks.h"

#include <atomic>

namespace kestrova {

namespace {

// Other languages than English read "4,012" as a decimal number. U+202F is a narrow space without a line break.
constexpr NumberMarks english{",", "."}, others{"\u202f", ","};

std::atomic<const NumberMarks*> shown = &english;  // atomic: the local server's thread formats prices, too

}  // namespace

const NumberMarks& ShownNumberMarks() { return *shown; }
void SetNumberLanguage(std::string_view code) { shown = code == "en" ? &english : &others; }

std::string WithShownDecimals(std::string number) {
    const std::size_t point = number.find('.');
    return point == number.npos ? number : number.replace(point, 1, ShownNumberMarks().Decimals);
}

}  // namespace kestrova

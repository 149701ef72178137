#include "foundation/number_marks.h"

#include <atomic>

namespace kestrova {

namespace {

// Outside of English "4,012" is a little more than four. The narrow space never ends a line.
constexpr NumberMarks english{",", "."}, others{"\u202f", ","};

std::atomic<const NumberMarks*> shown = &english;  // the server inside the game writes prices, too

}  // namespace

const NumberMarks& ShownNumberMarks() { return *shown; }
void SetNumberLanguage(std::string_view code) { shown = code == "en" ? &english : &others; }

std::string WithShownDecimals(std::string number) {
    const std::size_t point = number.find('.');
    return point == number.npos ? number : number.replace(point, 1, ShownNumberMarks().Decimals);
}

}  // namespace kestrova

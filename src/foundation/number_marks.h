#pragma once

#include <string>
#include <string_view>

namespace kestrova {

/// What stands between the thousands of a number, and before its decimals, where the player reads it. What is sent or
/// logged is written with ToText.
struct NumberMarks {
    std::string_view Thousands, Decimals;
};

const NumberMarks& ShownNumberMarks();
void SetNumberLanguage(std::string_view code);
std::string WithShownDecimals(std::string number);  // "4.99" is "4,99" in German

}  // namespace kestrova

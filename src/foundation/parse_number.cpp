#include "foundation/parse_number.h"

#include <locale>
#include <sstream>
#include <string>

namespace kestrova {

// std::from_chars cannot read fractions with the C++ libraries of many phones.
template <class T>
static bool Read(std::string_view text, T& result) {
    std::istringstream stream{std::string(text)};
    stream.imbue(std::locale::classic());
    return stream >> std::noskipws >> result && stream.peek() == EOF;
}

bool Parse(std::string_view text, float& result) { return Read(text, result); }
bool Parse(std::string_view text, double& result) { return Read(text, result); }

}  // namespace kestrova

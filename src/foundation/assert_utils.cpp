#include "foundation/assert_utils.h"

namespace kestrova {

void AssertUtils::NotEmpty(std::string_view argument, const std::string& name) {
    if (argument.empty()) throw ArgumentError("Argument '" + name + "' can't be empty.", name);
}

void AssertUtils::IsValidArg(bool condition, const std::string& name, const std::string& message) {
    if (!condition) throw ArgumentError(message, name);
}

}  // namespace kestrova

#pragma once

#include "foundation/errors.h"
#include "foundation/format.h"

#include <algorithm>
#include <ranges>

namespace kestrova {

/// Argument checks for the rules that the game shares with its server. Each throws an error that names the argument.
/// NotNull, NotEmpty and IsValidArg also write it to the log, since some callers catch the error.
namespace AssertUtils {

void NotNull(bool isPresent, const std::string& name);
void NotEmpty(std::string_view argument, const std::string& name);
void IsValidArg(bool condition, const std::string& name,
                const std::string& message = "Invalid value of argument");

template <std::ranges::range List, class T>
void Contains(const T& element, const List& list) {
    if (std::ranges::find(list, element) == std::ranges::end(list))
        throw ArgumentError("The item doesn't exist in the list.");
}
template <std::ranges::range List, class T>
void DoesNotContain(const T& element, const List& list) {
    if (std::ranges::find(list, element) != std::ranges::end(list))
        throw ArgumentError("The item already exists in the list.");
}

template <class T>
void Less(const T& value1, const std::string& name1, const T& value2, const std::string& name2) {
    if (!(value1 < value2))
        throw InvalidOperationError("The " + name1 + " value must be less than the " + name2 + " value.");
}
template <class T>
void LessOrEqual(const T& value1, const std::string& name1, const T& value2, const std::string& name2) {
    if (value2 < value1)
        throw InvalidOperationError("The " + name1 + " value must be less than or equal to the " + name2 +
                                    " value.");
}
template <class T>
void GreaterOrEqual(const T& value1, const std::string& name1, const T& value2, const std::string& name2) {
    if (value1 < value2)
        throw InvalidOperationError("The " + name1 + " value must be greater than or equal to the " + name2 +
                                    " value.");
}
template <class T>
void InRange(const T& value, const std::string& name, const T& min, const T& max) {
    LessOrEqual(min, "min", max, "max");
    if (value < min || max < value)
        throw ArgumentOutOfRangeError(Format("The argument value must be in range [{0}, {1}].", min, max),
                                      name);
}
template <class T>
void InRangeExclusive(const T& value, const std::string& name, const T& min, const T& max) {
    Less(min, "min", max, "max");
    if (!(min < value && value < max))
        throw ArgumentOutOfRangeError(Format("The argument value must be in range ({0}, {1}).", min, max),
                                      name);
}

template <std::ranges::range First, std::ranges::range Second, class Equal = std::ranges::equal_to>
void SequencesEqual(const First& first, const Second& second, Equal equal = {}) {
    if (!std::ranges::equal(first, second, equal)) throw ArgumentError("The sequences are not equal.");
}

}  // namespace AssertUtils
}  // namespace kestrova

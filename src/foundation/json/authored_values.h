#pragma once

#include "foundation/json/function_ref.h"

#include <limits>
#include <span>
#include <string>
#include <string_view>

namespace kestrova {

class JsonReader;

/// Reads the current value and calls `visit` for each text and number in it, at any depth. Meanwhile, the names of the
/// members that lead there are added to `path`: "Sounds.Bark.Layers.Gain".
void ForEachAuthoredValue(JsonReader& reader, std::string& path, FunctionRef<void()> visit);

/// The smallest and the largest number that authored files may give to a member.
struct NumberLimits {
    std::string_view Member;  // the end of its path
    double Least = 0;
    double Most = std::numeric_limits<double>::infinity();
};

/// Fails if the current value is a number or a time outside its limits. Those without limits must not be negative.
void CheckNumber(JsonReader& reader, std::string_view path, std::span<const NumberLimits> limits);

}  // namespace kestrova

#pragma once

#include <string_view>

namespace kestrova {

/// Reads a number such as "-0.5" in every locale. False: the text is no number, or has more than one.
bool Parse(std::string_view text, float& result);
bool Parse(std::string_view text, double& result);

}  // namespace kestrova

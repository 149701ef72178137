#pragma once

#include <string>
#include <string_view>

namespace kestrova {

/// Where in a JSON text an offset lies, for messages: "Content.Army.Soldiers[3].Grade (line 12)".
std::string DescribePlace(std::string_view json, std::size_t offset);

}  // namespace kestrova

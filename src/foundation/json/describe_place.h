#pragma once

#include <string>
#include <string_view>

namespace kestrova {

/// Describes an offset in a JSON text for error messages: "Content.Army.Soldiers[3].Grade (line 12)".
std::string DescribePlace(std::string_view json, std::size_t offset);

}  // namespace kestrova

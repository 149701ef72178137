#pragma once

#include <string_view>

namespace kestrova::networking {

/// The message in an answer with status 503 if the server can't write to its disk, for example because it is full.
constexpr std::string_view DiskFullMessage = "NoStorage";

}  // namespace kestrova::networking

#pragma once

#include <string_view>

namespace kestrova::networking {

/// The message of a refusal with status 503: the server's disk is full, or does not let it write.
constexpr std::string_view NoStorageMessage = "NoStorage";

}  // namespace kestrova::networking

#pragma once

#include <string_view>

namespace kestrova::networking {

/// The log lines for one kind of request. An empty text writes no line.
struct RequestTexts {
    std::string_view Pattern;   // the path's pattern
    std::string_view Created;   // logged with the path's values
    std::string_view Answered;  // logged with the result's values from LogValuesOf
};
/// Null for requests that are logged by name only.
const RequestTexts* FindRequestTexts(std::string_view pattern);

}  // namespace kestrova::networking

#pragma once

#include <string_view>

namespace kestrova::networking {

/// The log lines for one kind of request. If a text is empty, nothing is logged.
struct RequestTexts {
    std::string_view Pattern;  // the pattern of the request's path, such as "/api/chests/open/{0}"
    /// Logged when the request is created; placeholders stand for the values in the path
    std::string_view Created;
    /// Logged when the answer has arrived; placeholders stand for the values from LogValuesOf
    std::string_view Answered;
};
/// Null if there are no texts for this path. The log then only contains the request's name.
const RequestTexts* FindRequestTexts(std::string_view pattern);

}  // namespace kestrova::networking

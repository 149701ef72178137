#pragma once

#include <string_view>

namespace kestrova::networking {

/// What the log tells of one kind of request. An empty text is no line.
struct RequestTexts {
    std::string_view Pattern;   // of its path
    std::string_view Created;   // with the values of the path
    std::string_view Answered;  // with what FactsOf tells of the result
};
/// None for requests that the log knows by their names only.
const RequestTexts* FindRequestTexts(std::string_view pattern);

}  // namespace kestrova::networking

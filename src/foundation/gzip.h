#pragma once

#include <string>
#include <string_view>

namespace kestrova {

std::string GzipCompress(std::string_view text);
/// A damaged text, or one that would grow beyond `largest`, is a FormatError.
std::string GzipDecompress(std::string_view packed, std::size_t largest = 64 << 20);

}  // namespace kestrova

#pragma once

#include <string>
#include <string_view>

namespace kestrova {

std::string GzipCompress(std::string_view text);
/// Throws FormatError if the data are damaged or the text would be longer than `largest` bytes.
std::string GzipDecompress(std::string_view packed, std::size_t largest = 64 << 20);

}  // namespace kestrova

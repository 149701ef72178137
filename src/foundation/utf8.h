#pragma once

#include <string>
#include <string_view>

namespace kestrova {

/// Decodes UTF-8. Each invalid byte becomes U+FFFD.
std::u32string DecodeUtf8(std::string_view text);
std::string EncodeUtf8(std::u32string_view characters);
inline std::string EncodeUtf8(char32_t character) { return EncodeUtf8(std::u32string_view(&character, 1)); }

/// Converts Latin and Cyrillic letters. Other characters are returned unchanged.
char32_t ToUpper(char32_t character);
bool IsLetterOrDigit(char32_t character);

}  // namespace kestrova

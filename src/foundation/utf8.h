#pragma once

#include <string>
#include <string_view>

namespace kestrova {

/// The characters of a text. Bytes that are no UTF-8 become U+FFFD, one each.
std::u32string DecodeUtf8(std::string_view text);
std::string EncodeUtf8(std::u32string_view characters);
inline std::string EncodeUtf8(char32_t character) { return EncodeUtf8(std::u32string_view(&character, 1)); }

/// Latin and Cyrillic letters; everything else stays.
char32_t ToUpper(char32_t character);
bool IsLetterOrDigit(char32_t character);

}  // namespace kestrova

#pragma once

#include <cstdint>
#include <string>

namespace kestrova {

/// Replaces all control characters of a UTF-8 text except line breaks by spaces. For lines in a terminal: they quote
/// requests and answers of others, who could control the terminal with such characters.
inline std::string ReplaceControls(std::string text) {
    constexpr std::uint8_t space = 0x20, deleted = 0x7F;
    // U+0080 to U+009F, which are control characters, too, are written as this byte and one below the limit
    constexpr std::uint8_t first = 0xC2, limit = 0xA0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto byte = std::uint8_t(text[i]);
        const bool isPair = byte == first && i + 1 < text.size() && std::uint8_t(text[i + 1]) < limit;
        if (isPair) text[i++] = ' ';
        if (isPair || (byte < space && byte != '\n') || byte == deleted) text[i] = ' ';
    }
    return text;
}

}  // namespace kestrova

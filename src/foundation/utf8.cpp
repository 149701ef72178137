#include "foundation/utf8.h"

namespace kestrova {

namespace {

constexpr char32_t Damaged = 0xFFFD;

/// Removes the first character from the text and returns it.
char32_t Next(std::string_view& text) {
    const auto lead = static_cast<unsigned char>(text.front());
    text.remove_prefix(1);
    if (lead < 0x80) return lead;
    const std::size_t more = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : 1;
    if (lead < 0xC2 || lead > 0xF4 || text.size() < more) return Damaged;
    char32_t character = lead & (0x3Fu >> more);
    for (std::size_t i = 0; i < more; ++i) {
        const auto byte = static_cast<unsigned char>(text[i]);
        if ((byte & 0xC0) != 0x80) return Damaged;
        character = character << 6 | (byte & 0x3Fu);
    }
    constexpr char32_t shortest[] = {0, 0x80, 0x800, 0x10000};
    if (character < shortest[more] || character > 0x10FFFF || (character >= 0xD800 && character < 0xE000))
        return Damaged;
    text.remove_prefix(more);
    return character;
}

}  // namespace

std::u32string DecodeUtf8(std::string_view text) {
    std::u32string characters;
    characters.reserve(text.size());
    while (!text.empty()) characters += Next(text);
    return characters;
}

std::string EncodeUtf8(std::u32string_view characters) {
    std::string text;
    const auto add = [&text](char32_t bits) { text += char(bits); };
    for (const char32_t c : characters) {
        if (c < 0x80) {
            add(c);
            continue;
        }
        if (c >= 0x10000) add(0xF0 | c >> 18);
        if (c >= 0x800) add(c >= 0x10000 ? 0x80 | (c >> 12 & 0x3F) : 0xE0 | c >> 12);
        add(c >= 0x800 ? 0x80 | (c >> 6 & 0x3F) : 0xC0 | c >> 6);
        add(0x80 | (c & 0x3F));
    }
    return text;
}

char32_t ToUpper(char32_t c) {
    if (c < 0x80) return c >= 'a' && c <= 'z' ? c - 32 : c;
    if (c >= 0xE0 && c <= 0xFE && c != 0xF7) return c - 32;  // à to þ, except the division sign
    if (c == 0xFF) return 0x178;                             // ÿ
    if (c == 0x131) return 'I';                              // the Turkish i without a dot
    const bool hasEvenCapitals = (c >= 0x100 && c <= 0x137) || (c >= 0x14A && c <= 0x177);
    const bool hasOddCapitals = (c >= 0x139 && c <= 0x148) || (c >= 0x179 && c <= 0x17E);
    if ((hasEvenCapitals && c % 2 == 1) || (hasOddCapitals && c % 2 == 0)) return c - 1;
    if (c >= 0x430 && c <= 0x44F) return c - 32;  // а to я
    if (c >= 0x450 && c <= 0x45F) return c - 80;  // ѐ to џ
    return c;
}

bool IsLetterOrDigit(char32_t c) {
    if (c < 0x80) return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
    return c >= 0xC0 && c != 0xD7 && c != 0xF7 && (c < 0x2000 || c > 0x206F) && c != Damaged;
}

}  // namespace kestrova

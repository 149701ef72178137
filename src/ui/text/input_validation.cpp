#include "ui/text/input_validation.h"

#include "foundation/utf8.h"

namespace kestrova::ui::UIInputValidation {

static bool IsValid(const std::u32string& name) {
    constexpr std::u32string_view signs = U"_-.[]";
    if (name.size() > std::size_t(MaxLength)) return false;
    bool mayBeBlank = false;
    for (const char32_t each : name) {
        const bool isBlank = each == U' ';
        if (isBlank ? !mayBeBlank : !IsLetterOrDigit(each) && signs.find(each) == signs.npos) return false;
        mayBeBlank = !isBlank;
    }
    return true;
}

bool IsValid(std::string_view input) { return IsValid(DecodeUtf8(input)); }

char32_t Validate(const std::string& previousInput, int charIndex, char32_t addedChar) {
    std::u32string name = DecodeUtf8(previousInput);
    name.insert(std::min(std::size_t(charIndex), name.size()), 1, addedChar);
    return IsValid(name) ? addedChar : 0;
}

}  // namespace kestrova::ui::UIInputValidation

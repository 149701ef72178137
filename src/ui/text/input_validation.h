#pragma once

#include <string>
#include <string_view>

/// What may stand in the name of an army: words of letters of any script, digits and "_-.[]", with single blanks between
/// them, 13 characters in all. The server has the last word.
namespace kestrova::ui::UIInputValidation {

inline constexpr int MaxLength = 13;

bool IsValid(std::string_view input);
/// For TextInput::Validate: the added character, or 0 where the name would break the rules.
char32_t Validate(const std::string& previousInput, int charIndex, char32_t addedChar);

}  // namespace kestrova::ui::UIInputValidation

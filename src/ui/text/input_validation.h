#pragma once

#include <string>
#include <string_view>

/// Rules for the name of an army: up to 13 characters, which are letters of any script, digits, "_-.[]" and single
/// blanks between words. The server checks the name again.
namespace kestrova::ui::UIInputValidation {

inline constexpr int MaxLength = 13;

bool IsValid(std::string_view input);
/// For TextInput::Validate: the added character, or 0 where the name would break the rules.
char32_t Validate(const std::string& previousInput, int charIndex, char32_t addedChar);

}  // namespace kestrova::ui::UIInputValidation

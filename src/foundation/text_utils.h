#pragma once

#include "foundation/random.h"

#include <string>
#include <string_view>
#include <vector>

namespace kestrova {

/// The largest multiple of baseNum that is not beyond arg, counted from 0; 0 for a base of 0.
constexpr int ClosestLower(int arg, int baseNum) { return baseNum ? arg / baseNum * baseNum : 0; }
/// From min to max, both included, without the excluded ones; ArgumentError when nothing is left.
int RangeWithout(Random& random, int min, int max, const std::vector<int>& exclusiveInts);

std::string ToRoman(int number);             // empty below 1
std::string InGroupsOfThree(int number);     // "1,234,567"
std::string InGroupsOfThree(double number);  // "1,234.57": rounded, without needless zeros
/// Shortens a text that has more characters, and puts the suffix at its end.
std::string Truncate(std::string_view text, int maxLength, std::string_view suffix = "...");
std::string Join(const std::vector<std::string>& texts, std::string_view separator);
std::string ToLower(std::string text);  // the letters of English
/// For a part of an address: everything but letters, digits and "-_.~" as percent escapes.
std::string UrlEncode(std::string_view text);

}  // namespace kestrova

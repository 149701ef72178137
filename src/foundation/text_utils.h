#pragma once

#include "foundation/random.h"

#include <string>
#include <string_view>
#include <vector>

namespace kestrova {

/// Rounds `arg` toward 0 to a multiple of `baseNum`. 0 if `baseNum` is 0.
constexpr int ClosestLower(int arg, int baseNum) { return baseNum ? arg / baseNum * baseNum : 0; }
/// A random number from `min` to `max`, inclusive, except `exclusiveInts`. Throws ArgumentError if none is left.
int RandomExcept(Random& random, int min, int max, const std::vector<int>& exclusiveInts);

std::string ToRoman(int number);             // empty for numbers below 1
std::string InGroupsOfThree(int number);     // "1,234,567"
std::string InGroupsOfThree(double number);  // "1,234.57": two decimals at most, without trailing zeros
/// Shortens a text to `maxLength` characters, the suffix included. Shorter texts stay unchanged.
std::string Truncate(std::string_view text, int maxLength, std::string_view suffix = "...");
std::string Join(const std::vector<std::string>& texts, std::string_view separator);
std::string ToLower(std::string text);  // ASCII letters only
/// Percent-encodes everything but letters, digits and "-_.~", for a part of a URL.
std::string UrlEncode(std::string_view text);

}  // namespace kestrova

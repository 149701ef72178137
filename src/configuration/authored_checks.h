#pragma once

#include <string>
#include <vector>

namespace kestrova::configuration {

/// Checks the text of a file in assets/configuration/ for mistakes that its records allow: numbers that would take
/// something from players or end the game, and names of missing pictures, models and templates. Throws
/// SerializationError with the file and line.
void CheckNumbersAndAssets(const std::string& file, const std::string& text);

/// Checks that the entries exist that these files of assets/configuration/GameConfiguration/ name, for example the packs
/// in a chest. Throws SerializationError with the file and line.
void CheckNamedEntries(const std::vector<std::string>& files);

}  // namespace kestrova::configuration

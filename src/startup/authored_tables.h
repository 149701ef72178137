#pragma once

namespace kestrova::startup {

/// Reads the tables of weapons, soldiers' looks and chests, which the game would otherwise read on first use. Throws an
/// error with the file and line if one has a mistake.
void ReadAuthoredTables();

}  // namespace kestrova::startup

#pragma once

#include <string>

namespace kestrova {

/// The commit from which the program was built, for logs: "6d07605d", or "6d07605d-dirty" if files were changed.
const std::string& BuiltCommit();

}  // namespace kestrova

#pragma once

namespace kestrova::startup {

/// When the program crashes, its stack trace and the last lines of the log go to standard error. Call it first of all.
void InstallCrashHandler();

}  // namespace kestrova::startup

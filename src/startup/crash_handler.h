#pragma once

namespace kestrova::startup {

/// Makes the program write a stack trace and the last lines of the log to standard error when it crashes. Call it at
/// the beginning of main.
void InstallCrashHandler();

}  // namespace kestrova::startup

#pragma once

#include <filesystem>

namespace kestrova::platform {
class Files;
}

namespace kestrova::startup {

/// Makes the program report a crash on standard error: the signal, the last lines of the log and the functions that
/// were running. Call it at the beginning of main.
void InstallCrashHandler();
/// From now on a crash also leaves its report in this folder.
void KeepCrashReport(const std::filesystem::path& folder);
/// Logs the report of a crash that has ended the last run, so that it reaches the log file and the log service. Does
/// nothing if there is none.
void LogLastCrash(const platform::Files& files);

}  // namespace kestrova::startup

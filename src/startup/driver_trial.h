#pragma once

namespace kestrova::startup {

/// Some graphics drivers refuse, crash or end the program when they are first used. If that happens between Begin and
/// End, the program starts itself anew, once, with Mesa's software driver.
class DriverTrial {
public:
    /// `words`: the command line, with the program's name.
    static void Begin(char** words);
    static void End();
    /// Returns only if no trial is running, or if the program's file is gone. Also for signal handlers.
    static void StartAnew();
};

}  // namespace kestrova::startup

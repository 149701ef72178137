#pragma once

namespace kestrova {

/// Whether the game watches the files in assets/ and reloads those that change. False in release builds.
#ifdef NDEBUG
inline constexpr bool IsDevelopmentBuild = false;
#else
inline constexpr bool IsDevelopmentBuild = true;
#endif

/// Decides when the game looks for changed files, which takes half a second on slow disks. Files are edited while
/// another window has the focus, so it looks once a second then, and a last time one second after the focus has
/// returned: some editors save only when they lose it.
class EditWatch {
public:
    /// Whether to look now. Call it in each frame; `now` is in seconds.
    bool IsDue(double now, bool hasFocus) {
        if (!hasFocus) lastAway_ = now;
        if (lastLook_ > lastAway_ || now < (hasFocus ? lastAway_ : lastLook_) + 1) return false;
        lastLook_ = now;
        return true;
    }

private:
    double lastLook_ = 0, lastAway_ = 0;
};

}  // namespace kestrova

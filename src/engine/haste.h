#pragma once

namespace kestrova {

/// While somebody holds one, the player waits for a place and not for motion: the game's steps follow one another, and only
/// some of them are drawn.
class Haste {
public:
    Haste() { ++holders_; }
    Haste(const Haste&) = delete;
    Haste& operator=(const Haste&) = delete;
    ~Haste() { --holders_; }

    static bool IsFelt() { return holders_ > 0; }

private:
    static inline int holders_ = 0;
};

}  // namespace kestrova

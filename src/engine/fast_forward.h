#pragma once

namespace kestrova {

/// Fast forward: while an object of this class exists, the game computes its frames almost without pauses and draws
/// only some of them. Used during loading, when the player waits for its end and not for motion.
class FastForward {
public:
    FastForward() { ++holders_; }
    FastForward(const FastForward&) = delete;
    FastForward& operator=(const FastForward&) = delete;
    ~FastForward() { --holders_; }

    static bool IsActive() { return holders_ > 0; }

private:
    static inline int holders_ = 0;
};

}  // namespace kestrova

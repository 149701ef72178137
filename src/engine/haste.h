#pragma once

namespace kestrova {

/// Fast forward: while an object of this class exists, the game computes its frames almost without pauses and draws
/// only some of them. Used during loading, when the player waits for its end and not for motion.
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

#pragma once

#include "foundation/server_time.h"

#include <optional>

namespace kestrova {

/// An answer that stays good for a while, by the server's clock.
template <class T>
class Remembered {
public:
    explicit Remembered(TimeSpan lifetime) : lifetime_(lifetime) {}

    T Value{};  // can be shown when it is old

    bool IsFresh() const { return takenAt_ && ServerTime::UtcNow() - *takenAt_ < lifetime_; }
    void Take(T value) {
        Value = std::move(value);
        takenAt_ = ServerTime::UtcNow();
    }
    void Forget() {
        Value = {};
        takenAt_.reset();
    }

private:
    TimeSpan lifetime_;
    std::optional<DateTime> takenAt_;
};

}  // namespace kestrova

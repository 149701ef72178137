#pragma once

#include "foundation/server_time.h"

#include <optional>

namespace kestrova {

/// A cached value that expires after `lifetime`, by the server's clock.
template <class T>
class TimedCache {
public:
    explicit TimedCache(TimeSpan lifetime) : lifetime_(lifetime) {}

    T Value{};  // can still be read after it has expired

    bool IsFresh() const { return takenAt_ && ServerTime::UtcNow() - *takenAt_ < lifetime_; }
    void Store(T value) {
        Value = std::move(value);
        takenAt_ = ServerTime::UtcNow();
    }
    void Clear() {
        Value = {};
        takenAt_.reset();
    }

private:
    TimeSpan lifetime_;
    std::optional<DateTime> takenAt_;
};

}  // namespace kestrova

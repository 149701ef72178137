#include "foundation/random.h"

#include <atomic>

namespace kestrova {

int Random::Range(int min, int maxExclusive) {
    if (maxExclusive <= min) return min;
    const auto count = std::int64_t(maxExclusive) - min;
    return int(min + std::int64_t(Share() * double(count)));
}

std::uint32_t Random::NextSeed() {
    static std::atomic<std::uint32_t> last = std::random_device()();
    return ++last;
}

}  // namespace kestrova

#include "foundation/random.h"

#include <fmt/format.h>

#include <atomic>

namespace kestrova {

int Random::Range(int min, int maxExclusive) {
    if (maxExclusive <= min) return min;
    const auto count = std::int64_t(maxExclusive) - min;
    return int(min + std::int64_t(NextFraction() * double(count)));
}

std::uint32_t Random::NextSeed() {
    static std::atomic<std::uint32_t> last = std::random_device()();
    return ++last;
}

std::string NewGuid() {
    std::random_device source;
    std::string guid;
    for (const std::uint32_t part : {source(), source(), source(), source()})
        guid += fmt::format("{:08x}", part);
    guid[12] = '4';  // version 4: random
    guid[16] = "89ab"[source() % 4];
    for (const std::size_t place : {8, 13, 18, 23}) guid.insert(place, 1, '-');
    return guid;
}

}  // namespace kestrova

#include "foundation/shuffled_numbers.h"

#include "foundation/collections.h"

#include <numeric>

namespace kestrova {

int ShuffledNumberAt(std::uint32_t turn, int count) {
    if (count <= 0) return 0;
    std::vector<int> numbers(std::size_t(count), 0);
    std::iota(numbers.begin(), numbers.end(), 0);
    Random sameOrder{std::uint32_t(count)};
    return Shuffle(std::move(numbers), sameOrder)[turn % std::uint32_t(count)];
}

}  // namespace kestrova

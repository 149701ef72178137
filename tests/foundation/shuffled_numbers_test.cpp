#include "foundation/shuffled_numbers.h"

#include <gmock/gmock.h>

#include <set>

namespace kestrova {

TEST(Turns, NoNumberComesAgainBeforeAllOthers) {
    for (const int count : {1, 2, 4, 15, 90})
        for (const std::uint32_t first : {0u, 7u, 1'000u}) {
            std::set<int> numbers;
            for (int turn = 0; turn < count; ++turn)
                numbers.insert(ShuffledNumberAt(first + std::uint32_t(turn), count));
            EXPECT_EQ(int(numbers.size()), count) << "from turn " << first;
            EXPECT_EQ(*numbers.rbegin(), count - 1);
        }
    EXPECT_EQ(ShuffledNumberAt(3, 0), 0);
}

}  // namespace kestrova

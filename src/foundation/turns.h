#pragma once

#include <cstdint>

namespace kestrova {

/// Which of the numbers from 0 to `count` - 1 has this turn; 0 when there are none. They come in a shuffled order, always the
/// same one, which repeats: none comes again before all others.
int NumberAtTurn(std::uint32_t turn, int count);

}  // namespace kestrova

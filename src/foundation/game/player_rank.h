#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// The player's rank, which depends on his rating. The pictures of the badges have the same names.
ENUM(PlayerRank, Private = 1, LanceCorporal, Corporal, Sergeant, Lieutenant, Captain, Major, Colonel,
     Brigadier, General, FieldMarshal)

constexpr bool IsFirst(PlayerRank rank) { return rank == PlayerRank::Private; }
constexpr bool IsLast(PlayerRank rank) { return rank == PlayerRank::FieldMarshal; }
/// The next higher and lower rank. The last and the first return themselves.
constexpr PlayerRank Next(PlayerRank rank) { return IsLast(rank) ? rank : PlayerRank(int(rank) + 1); }
constexpr PlayerRank Previous(PlayerRank rank) { return IsFirst(rank) ? rank : PlayerRank(int(rank) - 1); }

}  // namespace kestrova

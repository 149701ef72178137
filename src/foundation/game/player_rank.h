#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// What the player has become by his rating. The names are also those of the badges.
ENUM(PlayerRank, Private = 1, LanceCorporal, Corporal, Sergeant, Lieutenant, Captain, Major, Colonel,
     Brigadier, General, FieldMarshal)

constexpr bool IsFirst(PlayerRank rank) { return rank == PlayerRank::Private; }
constexpr bool IsLast(PlayerRank rank) { return rank == PlayerRank::FieldMarshal; }
/// The neighbouring ranks; the ends are their own neighbours.
constexpr PlayerRank Next(PlayerRank rank) { return IsLast(rank) ? rank : PlayerRank(int(rank) + 1); }
constexpr PlayerRank Previous(PlayerRank rank) { return IsFirst(rank) ? rank : PlayerRank(int(rank) - 1); }

}  // namespace kestrova

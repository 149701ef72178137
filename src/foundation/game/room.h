#pragma once

#include "foundation/enum.h"

namespace kestrova {

// The rooms of the base and their improvements.
ENUM(RoomName, Gym, Headquarters, Hospital, Warehouse)
ENUM(RoomImprovementName, BattleResurrection, BattleHealing, SoundSystem, StrongBox, LandingParachutes,
     ReserveSupplies, LivingSpace, TrainingSpace, MilitaryMedicine, WarehouseSpace, AirStrike, Arsenal)
ENUM(RoomImprovementParameterName, Capacity, SpeedFactor, Count, Damage, Area, Duration)

/// Why the recruits on the recruitment field are replaced by new ones.
ENUM(RookiesGenerationType, DailyFreeLimited, Paid, PaidAdvanced, Initial)

}  // namespace kestrova

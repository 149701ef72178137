#pragma once

#include "foundation/enum.h"

namespace kestrova {

// The rooms of the base and what the player can improve in them.
ENUM(RoomName, Gym, Headquarters, Hospital, Warehouse)
ENUM(RoomImprovementName, BattleResurrection, BattleHealing, SoundSystem, StrongBox, LandingParachutes,
     ReserveSupplies, LivingSpace, TrainingSpace, MilitaryMedicine, WarehouseSpace, AirStrike, Arsenal)
ENUM(RoomImprovementParameterName, Capacity, SpeedFactor, Count, Damage, Area, Duration)

/// The ways in which new recruits come to the recruitment field.
ENUM(RookiesGenerationType, DailyFreeLimited, Paid, PaidAdvanced, Initial)

}  // namespace kestrova

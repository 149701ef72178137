#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// What kind of chest it is; it decides what may lie inside.
ENUM(ChestQuality, Basic, Advanced, StarterPack, Elite, OfficerPack, XmasPack, SpringPack, SupplyPackAustria,
     CamouflageGreen, TigerPink, PurpleBlack, LegendaryPack)

}  // namespace kestrova

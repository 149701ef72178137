#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// The kinds of chests. The kind determines which rewards a chest may contain.
ENUM(ChestQuality, Basic, Advanced, StarterPack, Elite, OfficerPack, XmasPack, SpringPack, SupplyPackAustria,
     CamouflageGreen, TigerPink, PurpleBlack, LegendaryPack)

}  // namespace kestrova

#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// The kinds of chests, which decide about their possible content.
ENUM(ChestQuality, Basic, Advanced, StarterPack, Elite, OfficerPack, XmasPack, SpringPack, SupplyPackAustria,
     CamouflageGreen, TigerPink, PurpleBlack, LegendaryPack)

}  // namespace kestrova

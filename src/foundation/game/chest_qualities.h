#pragma once

#include "foundation/game/chest_quality.h"

namespace kestrova {

ENUM_NAMES(ChestQuality, Basic, Advanced, StarterPack, Elite, OfficerPack, XmasPack, SpringPack,
           SupplyPackAustria, CamouflageGreen, TigerPink, PurpleBlack, LegendaryPack)

}  // namespace kestrova

#pragma once

#include "foundation/game/genome.h"
#include "foundation/game/soldier_class.h"
#include "foundation/json/record.h"

#include <string>
#include <vector>

namespace kestrova::scene {

/// What a class looks like: one row of assets/configuration/SoldierLooks.json.
struct SoldierLook {
    RECORD(SoldierLook)
    FIELD(std::string, Body, "Trooper")      // models/Soldiers/
    FIELD(std::vector<std::string>, Hats)    // likewise; the genome chooses. None: bare-headed
    FIELD(std::vector<std::string>, Cloths)  // materials/Soldiers/, likewise. None: that of his grade
    FIELD(std::string, Faces)                // materials/Soldiers/. None: by race and sex
    FIELD(int, Face)                         // which of the sheet's eight
    FIELD(float, Size, 1)
    FIELD(bool, Smokes)  // a cigar

    static const SoldierLook& Of(SoldierClass type);
};

}  // namespace kestrova::scene

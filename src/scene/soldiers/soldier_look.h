#pragma once

#include "foundation/game/genome.h"
#include "foundation/game/soldier_class.h"
#include "foundation/json/record.h"

#include <string>
#include <vector>

namespace kestrova::scene {

/// The look of a soldier class: one row of assets/configuration/SoldierLooks.json.
struct SoldierLook {
    RECORD(SoldierLook)
    FIELD(std::string, Body, "Trooper")  // a mesh in models/Soldiers/
    /// Meshes in models/Soldiers/; the genome's HatId chooses one. If there are Cloths, BodyColorOffset chooses cloth and
    /// hat together. Empty: no hat.
    FIELD(std::vector<std::string>, Hats)
    /// In materials/Soldiers/; the genome's BodyColorOffset chooses one. Empty: the material of the soldier's grade.
    FIELD(std::vector<std::string>, Cloths)
    /// A material in materials/Soldiers/. Empty: chosen by race and sex.
    FIELD(std::string, Faces)
    FIELD(int, Face)  // index of one of the material's eight faces
    FIELD(float, Size, 1)
    FIELD(bool, Smokes)  // whether soldiers of this class have a cigar even without the card Cigar

    static const SoldierLook& Of(SoldierClass type);
};

}  // namespace kestrova::scene

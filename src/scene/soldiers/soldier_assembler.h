#pragma once

#include "engine/core.h"
#include "engine/layers.h"
#include "model/data/army_data.h"

/// Makes soldiers look like themselves.
namespace kestrova::scene::SoldierAssembler {

/// Gives a body of the template trooper its face, its hat and the clothes of its grade.
void BuildAvatar(SceneObject& body, const model::AbstractSoldierData& soldier);

/// A soldier as screens and the base show him: he stands at ease below the pivot.
Handle<SceneObject> CreateAnimatedSoldier(const model::AbstractSoldierData& soldier, SceneObject& pivot,
                                          Layer layer = Layer::RealtimeLight);

}  // namespace kestrova::scene::SoldierAssembler

namespace kestrova {
namespace SoldierAssembler = scene::SoldierAssembler;
}  // namespace kestrova

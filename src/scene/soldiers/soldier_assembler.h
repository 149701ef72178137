#pragma once

#include "engine/core.h"
#include "engine/layers.h"
#include "engine/templates/templates.h"
#include "records/army_data.h"

/// Makes soldiers look like themselves.
namespace kestrova::scene::SoldierAssembler {

/// Gives a body of the template trooper its face, its hat and the clothes of its grade.
void BuildAvatar(SceneObject& body, const model::AbstractSoldierData& soldier);

struct Appearance {
    Template Figure{"trooper"};  // or one of those that do something
    kestrova::Layer Layer = Layer::RealtimeLight;
};
/// A soldier as screens and the base show him: he stands at ease below the pivot.
Handle<SceneObject> CreateAnimatedSoldier(const model::AbstractSoldierData& soldier, SceneObject& pivot,
                                          const Appearance& appearance = {});

}  // namespace kestrova::scene::SoldierAssembler

namespace kestrova {
namespace SoldierAssembler = scene::SoldierAssembler;
}  // namespace kestrova

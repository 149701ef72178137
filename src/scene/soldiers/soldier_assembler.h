#pragma once

#include "engine/core.h"
#include "engine/layers.h"
#include "engine/templates/templates.h"
#include "records/army_data.h"

namespace kestrova {
class MeshRenderer;
}

/// Makes soldiers look like themselves.
namespace kestrova::scene::SoldierAssembler {

enum class AvatarState { Normal, Wounded };

/// Gives a body of the template trooper its shape, face, hat and clothes.
void BuildAvatar(SceneObject& body, const model::AbstractSoldierData& soldier,
                 AvatarState state = AvatarState::Normal);

/// Puts a weapon into his hands and lets him hold it as it wants to be held.
void Arm(SceneObject& body, WeaponName weapon);
/// The old one shrinks away, the new one grows into his hand. Start it at a part of the body that stays.
Routine ChangeWeapon(SceneObject& body, WeaponName weapon);
/// The weapon of a body; none: his hands are empty.
Handle<SceneObject> WeaponOf(const SceneObject& body);
/// Makes the renderer show a weapon, with everything on it that turns, shoots or is held.
void ShowWeapon(MeshRenderer& shown, WeaponName weapon);

struct Appearance {
    Template Figure{"trooper"};  // or one of those that do something: they hold no weapon
    kestrova::Layer Layer = Layer::RealtimeLight;
    AvatarState State = AvatarState::Normal;
};
/// A soldier as screens and the base show him: he stands at ease below the pivot. The player's own follow what becomes of
/// them.
Handle<SceneObject> CreateAnimatedSoldier(const model::AbstractSoldierData& soldier, SceneObject& pivot,
                                          const Appearance& appearance = {});

}  // namespace kestrova::scene::SoldierAssembler

namespace kestrova {
namespace SoldierAssembler = scene::SoldierAssembler;
}  // namespace kestrova

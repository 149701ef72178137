#pragma once

#include "engine/core.h"
#include "engine/templates/templates.h"
#include "records/army_data.h"
#include "scene/layers.h"

namespace kestrova {
class MeshRenderer;
}

/// Creates the 3D figures of soldiers, with their faces, clothes and weapons.
namespace kestrova::scene::SoldierAssembler {

enum class AvatarState { Normal, Wounded };

/// Gives a figure of the template `trooper` the soldier's body, face, hat and clothes.
void BuildAvatar(SceneObject& body, const model::AbstractSoldierData& soldier,
                 AvatarState state = AvatarState::Normal);
/// Dresses a figure in a cutscene or a taunt as the soldier. All figures there are equally tall, because seats, costumes
/// and cameras fit only one size.
void BuildActor(SceneObject& body, const model::AbstractSoldierData& soldier);
/// Gives a soldier who fights against the player red clothes. Classes that only missions have keep their own.
void DressAsOpponent(SceneObject& body, SoldierClass type);

/// Puts a weapon into the soldier's hands. Replaces the Animator if the weapon needs other animations.
void Arm(SceneObject& body, WeaponName weapon);
/// Puts a weapon into the soldier's hands with an animation: the old weapon shrinks, the new weapon grows. Don't start
/// this routine on the Animator, which may be replaced.
Routine ChangeWeapon(SceneObject& body, WeaponName weapon);
/// The object of the weapon that the soldier holds, or null.
Handle<SceneObject> WeaponObject(const SceneObject& body);
/// Shows a weapon's mesh, and adds child objects for its muzzles and other marked points.
void ShowWeapon(MeshRenderer& shown, WeaponName weapon);

struct Appearance {
    Template Figure{"trooper"};  // or a template for a certain activity, in which the soldier holds no weapon
    kestrova::Layer Layer = Layer::RealtimeLight;
    AvatarState State = AvatarState::Normal;
};
/// Creates a soldier's figure as a child of `pivot`, in his idle pose. The figures of the player's own soldiers follow
/// changes of their data, unless they are shown wounded.
Handle<SceneObject> CreateAnimatedSoldier(const model::AbstractSoldierData& soldier, SceneObject& pivot,
                                          const Appearance& appearance = {});

}  // namespace kestrova::scene::SoldierAssembler

namespace kestrova {
namespace SoldierAssembler = scene::SoldierAssembler;
}  // namespace kestrova

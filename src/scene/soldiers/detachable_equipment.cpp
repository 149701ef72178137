#include "scene/soldiers/detachable_equipment.h"

#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/particles.h"
#include "engine/tween/tween.h"
#include "engine/utilities.h"
#include "foundation/random.h"
#include "scene/layers.h"

namespace kestrova::scene {

void Detach(SceneObject& equipment, glm::vec3 velocity, double seconds) {
    constexpr float fastestTurn = 9;  // radians a second
    constexpr double smokeSeconds = 1.5;
    constexpr float shrinkSeconds = 0.3f;
    static Random random;
    equipment.SetParent({}, Keep::World);
    SetLayerRecursively(equipment, int(Layer::WalkingDead));
    const Bounds box = equipment.Get<MeshRenderer>()->Shape->Box;
    equipment.Add<BoxCollider>([&](BoxCollider& shape) {
        shape.Centre = box.Centre();
        shape.Size = box.Half() * 2.f;
    });
    RigidBody& body = equipment.Add<RigidBody>();
    body.SetVelocity(velocity);
    body.SetAngularVelocity({random.Range(-fastestTurn, fastestTurn), random.Range(-fastestTurn, fastestTurn),
                             random.Range(-fastestTurn, fastestTurn)});
    for (const Handle<ParticleSystem>& smoke : equipment.GetAllBelow<ParticleSystem>())
        smoke->CallAfter(smokeSeconds, [smoke] { smoke->Stop(); });
    Tweens::Resize(equipment, glm::vec3(0.01f),
                   {.Time = shrinkSeconds, .Delay = float(seconds) - shrinkSeconds});
    equipment.DestroyAfter(seconds);
}

}  // namespace kestrova::scene

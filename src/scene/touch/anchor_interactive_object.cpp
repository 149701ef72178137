#include "scene/touch/anchor_interactive_object.h"

#include "engine/templates/register_component.h"
#include "scene/cameras/military_base_camera_manager.h"

namespace kestrova::scene {

REGISTER_COMPONENT(AnchorInteractiveObject)

void AnchorInteractiveObject::Created() {
    Listen(Object().Get<TapInteractiveObject>()->Tap, [this](const ObjectInteractionEventArgs& tap) {
        const auto cameras = MilitaryBaseCameraManager::Instance();
        const bool isThere = cameras && cameras->CurrentAnchor() == Anchor;
        AnchorSelected.Raise(isThere && Beyond ? *Beyond : *Anchor, tap.InteractionPoint);
    });
}

}  // namespace kestrova::scene

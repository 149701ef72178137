#include "scene/soldiers/soldier_showcase.h"

#include "engine/templates/register_component.h"
#include "scene/soldiers/idle_variation_controller.h"

namespace kestrova::scene {

REGISTER_COMPONENT(SoldierShowcase)

void SoldierShowcase::Show(const model::AbstractSoldierData& soldier, SoldierAssembler::AvatarState state) {
    SoldierPivot->DestroyChildren();
    SoldierAssembler::CreateAnimatedSoldier(soldier, *SoldierPivot, {.State = state})
        ->Get<IdleVariationController>()
        ->TriggerIdle();
    ShowcaseCamera->Object().SetActive(true);
}

void SoldierShowcase::Hide() {
    ShowcaseCamera->Object().SetActive(false);
    SoldierPivot->DestroyChildren();
}

}  // namespace kestrova::scene

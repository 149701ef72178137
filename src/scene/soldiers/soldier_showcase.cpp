#include "scene/soldiers/soldier_showcase.h"

#include "engine/animation/animator.h"
#include "engine/templates/register_component.h"
#include "scene/soldiers/animation_listeners.h"
#include "scene/soldiers/idle_variation_controller.h"

namespace kestrova::scene {

REGISTER_COMPONENT(SoldierShowcase)

void SoldierShowcase::Show(const model::AbstractSoldierData& soldier, SoldierAssembler::AvatarState state) {
    SoldierPivot->DestroyChildren();
    const Handle<SceneObject> body =
        SoldierAssembler::CreateAnimatedSoldier(soldier, *SoldierPivot, {.State = state});
    body->Get<AnimationSfxTrigger>()->IsPlaced = false;  // sounds are heard at the main camera, far from here
    body->Get<IdleVariationController>()->TriggerIdle();
    if (Stars) Stars->Set(int(soldier.Grade) + 1);
    if (Film) ShowCameraPicture();
    ShowcaseCamera->Object().SetActive(true);
}

void SoldierShowcase::PlayAnimation(std::string_view trigger) const {
    if (const auto body = SoldierPivot->GetBelow<Animator>()) body->SetTrigger(trigger);
}

void SoldierShowcase::Hide() {
    ShowcaseCamera->Object().SetActive(false);
    SoldierPivot->DestroyChildren();
    if (!Film) return;
    Film->Object().SetActive(false);
    Film->Texture = ShowcaseCamera->Target = nullptr;
}

void SoldierShowcase::ShowCameraPicture() {
    Film->Object().SetActive(true);
    if (Film->Texture) return;
    constexpr float sharpness = 2;  // pixels per unit of the widget, for smooth edges
    Film->Texture = Texture::MakeTarget(int(Film->Width * sharpness), int(Film->Height * sharpness));
    ShowcaseCamera->Target = Film->Texture;
}

}  // namespace kestrova::scene

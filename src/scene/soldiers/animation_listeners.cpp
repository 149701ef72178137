#include "scene/soldiers/animation_listeners.h"

#include "engine/animation/animator.h"
#include "engine/audio/audio.h"
#include "engine/render/lines.h"
#include "engine/templates/register_component.h"
#include "engine/templates/templates.h"
#include "scene/flashes.h"
#include "scene/soldiers/soldier_assembler.h"

namespace kestrova::scene {

REGISTER_COMPONENT(AnimationSfxTrigger)
REGISTER_COMPONENT(AnimationEventListener)
REGISTER_COMPONENT(WeaponFlash)
REGISTER_COMPONENT(ReloadingEventsListener)

void AnimationSfxTrigger::Created() {
    Listen(Object().Called("PlaySFXWithKey1"), [this](const CallArgument& name) { Play(name.Text); });
}

void AnimationSfxTrigger::Play(std::string_view sound) const {
    if (!sound.empty()) Audio::Get().Play(sound, {.At = IsPlaced ? Handle<SceneObject>(Object()) : nullptr});
}

void AnimationEventListener::Created() {
    const Handle<TrailRenderer> trail = Object().Get<TrailRenderer>();
    trail->SetEnabled(false);
    if (const Handle<Animator> bearer = Object().GetAbove<Animator>())
        Listen(bearer->Object().Called("ToggleTrail"), [this, trail](const CallArgument& isShown) {
            constexpr float longest = 0.8f;  // seconds; an interrupted clip doesn't call ToggleTrail with 0
            trail->SetEnabled(isShown);
            end_.Stop();
            if (isShown) end_ = CallAfter(longest, [trail] { trail->SetEnabled(false); });
        });
}

void WeaponFlash::Created() {
    Listen(Object().Called("ShowFlash"), [this] {
        constexpr double seconds = 1;
        if (!Flashes::Instance()->MayBegin()) return;
        const Handle<SceneObject> weapon = SoldierAssembler::WeaponObject(Object());
        const Handle<SceneObject> muzzle = weapon ? weapon->FindChild("Muzzle") : nullptr;
        if (muzzle) Template{"MuzzleFlash"}.CreateAt(muzzle->World())->DestroyAfter(seconds);
    });
}

void ReloadingEventsListener::Created() {
    ReserveAmmoClip->SetActive(false);
    Listen(Object().Called("ShowReserveAmmoClip"), [this] { ReserveAmmoClip->SetActive(true); });
    Listen(Object().Called("HideReserveAmmoClip"), [this] { ReserveAmmoClip->SetActive(false); });
}

}  // namespace kestrova::scene

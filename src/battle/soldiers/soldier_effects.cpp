#include "battle/soldiers/soldier_effects.h"

#include "battle/soldiers/animated_soldier.h"
#include "engine/render/particles.h"
#include "engine/utilities.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::battle {

using ui::AudioKeys::BattleSfx;

namespace {

constexpr double fadeSeconds = 1.5;   // until the last particles are gone
constexpr double shownSeconds = 2.5;  // of an effect that ends by itself
constexpr float angryPace = 2;
constexpr Color ghostly{0.55f, 0.75f, 1.f, 0.35f};

/// What an effect does besides its particles.
struct Behaviour {
    bool Lasts = false;
    BattleSfx Sound = BattleSfx::None;
    const char* State = nullptr;   // while it lasts
    const char* Action = nullptr;  // when it begins
    bool HasParticles = true;
};

Behaviour BehaviourOf(EffectType type) {
    using enum EffectType;
    switch (type) {
        case Burning:
        case HolyFire: return {.Lasts = true, .Action = "burning"};
        case Deafen: return {.Lasts = true, .State = "stun"};
        case Sleep: return {.Lasts = true, .State = "sleep"};
        case Weakness: return {.Lasts = true, .HasParticles = false};
        case Sadist:
        case KeenEye:
        case Defenseless:
        case Blindness:
        case Resistance:
        case Panic:
        case Poison:
        case Radioactive: return {.Lasts = true};
        case Bleeding: return {.Lasts = true, .Sound = BattleSfx::Bleeding};
        case Provocation: return {.Lasts = true, .Sound = BattleSfx::Provocation, .Action = "provoke"};
        case AnEyeForAnEye: return {.Lasts = true, .Sound = BattleSfx::AnEyeForAnEye};
        case Invisibility: return {.Lasts = true, .Sound = BattleSfx::Invisibility, .HasParticles = false};
        case InstantKarma: return {.Sound = BattleSfx::InstantKarma, .Action = "instantKarma"};
        case ReflectDamage: return {.Sound = BattleSfx::ReflectDamage};
        case Regeneration:
        case RegenerationPlus: return {.Sound = BattleSfx::Regeneration};
        case AfghanSyndrome: return {.Sound = BattleSfx::AfghanSyndrome};
        case Teleportation:
        case MoleHoles: return {.Sound = BattleSfx::Teleport};
        default: return {};
    }
}

void SetTint(SceneObject& body, const Color& tint) {
    for (const Handle<MeshRenderer>& each : body.GetAllBelow<MeshRenderer>()) each->Tint = tint;
}

}  // namespace

Handle<SceneObject> SoldierEffects::Show(EffectType type) {
    const Handle<SceneObject> shown = Template{EnumName(type)}.Create(soldier_.Object());
    SetLayerRecursively(*shown, soldier_.Object().Layer);
    return shown;
}

void SoldierEffects::Apply(EffectType type) {
    if (type == EffectType::None) return;
    if (type == EffectType::DiscardSleep) return void(Discard(EffectType::Sleep));
    if (type == EffectType::Disarm) {
        if (soldier_.ShownWeapon() == WeaponName::None) return;
        soldier_.DropWeapon();
        return soldier_.ChangeWeapon(WeaponName::None);
    }
    const Behaviour behaviour = BehaviourOf(type);
    if (behaviour.Lasts) Discard(type);  // a fresh one takes the place of the old one
    ui::AudioController::PlayBattleSfx(behaviour.Sound, soldier_.Object());
    const Handle<SceneObject> shown = behaviour.HasParticles ? Show(type) : Handle<SceneObject>();
    if (behaviour.Lasts) lasting_[type] = shown;
    else if (shown) shown->DestroyAfter(shownSeconds);
    if (behaviour.State) soldier_.SetState(behaviour.State);
    if (behaviour.Action) soldier_.TriggerAction(behaviour.Action);
    BodyChanged();
}

bool SoldierEffects::Discard(EffectType type) {
    const auto found = lasting_.find(type);
    if (found == lasting_.end()) return false;
    if (const Handle<SceneObject> shown = found->second) {
        for (const Handle<ParticleSystem>& each : shown->GetAllBelow<ParticleSystem>()) each->Stop();
        shown->DestroyAfter(fadeSeconds);
    }
    lasting_.erase(found);
    if (BehaviourOf(type).State) soldier_.StartSteady();
    if (type == EffectType::AnEyeForAnEye) soldier_.SetBodySpeed(1);
    if (type == EffectType::Invisibility) SetTint(*soldier_.Body(), Color());
    return true;
}

void SoldierEffects::DiscardAll() {
    while (!lasting_.empty()) Discard(lasting_.begin()->first);
}

void SoldierEffects::BodyChanged() {
    if (Has(EffectType::AnEyeForAnEye)) soldier_.SetBodySpeed(angryPace);
    if (Has(EffectType::Invisibility)) SetTint(*soldier_.Body(), ghostly);
}

}  // namespace kestrova::battle

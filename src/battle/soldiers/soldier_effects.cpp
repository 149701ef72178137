#include "battle/soldiers/soldier_effects.h"

#include "battle/shots/battle_pools.h"
#include "battle/soldiers/animated_soldier.h"
#include "battle/soldiers/keen_eye_laser.h"
#include "configuration/weapon.h"
#include "engine/render/particles.h"
#include "engine/utilities.h"
#include "foundation/collections.h"
#include "foundation/format.h"
#include "foundation/game/battle_sfx_names.h"
#include "foundation/logger.h"
#include "scene/layers.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::battle {

using ui::AudioKeys::BattleSfx;

namespace {

constexpr double fadeSeconds = 1.5;   // until the last particles of a stopped effect are gone
constexpr double shownSeconds = 2.5;  // duration of an effect that ends by itself
constexpr float angryPace = 2;
constexpr Color ghostly{0.55f, 0.75f, 1.f, 0.35f};

/// How an effect behaves: its duration, sound and animations.
struct Behaviour {
    bool Lasts = false;
    BattleSfx Sound = BattleSfx::None;
    const char* State = nullptr;   // the soldier's animation while the effect lasts
    const char* Action = nullptr;  // the soldier's animation when the effect begins
    bool HasParticles = true;
};

Behaviour BehaviourOf(EffectType type) {
    using enum EffectType;
    switch (type) {
        case Burning:
        case HolyFire: return {.Lasts = true, .Action = "burning"};
        case Deafen: return {.Lasts = true, .State = "stun"};
        case Sleep: return {.Lasts = true, .State = "sleep"};
        case Sadist:  // its particles are shown only during attacks
        case Weakness: return {.Lasts = true, .HasParticles = false};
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
        case ReflectDamage: return {.Sound = BattleSfx::ReflectDamage};
        case Regeneration:
        case RegenerationPlus: return {.Sound = BattleSfx::Regeneration};
        case AfghanSyndrome: return {.Sound = BattleSfx::AfghanSyndrome};
        default: return {};
    }
}

void SetTint(SceneObject& body, const Color& tint) {
    for (const Handle<MeshRenderer>& each : body.GetAllBelow<MeshRenderer>()) each->Tint = tint;
}

/// Hides the effect after some seconds. The timer runs on the effect's own particle system, so Show cancels it by
/// deactivating the object.
void HideAfter(SceneObject& shown, double seconds) {
    // The soldier is hidden after the battle: no timer would run.
    if (!shown.IsActive()) return shown.SetActive(false);
    shown.GetBelow<ParticleSystem>()->CallAfter(seconds, [&shown] { shown.SetActive(false); });
}

/// Stops the particle systems. Particles that are already visible stay to the end of their life.
void FadeOut(const Handle<SceneObject>& shown) {
    if (!shown) return;
    for (const Handle<ParticleSystem>& each : shown->GetAllBelow<ParticleSystem>()) each->Stop();
    HideAfter(*shown, fadeSeconds);
}

}  // namespace

SceneObject& SoldierEffects::Show(EffectType type) {
    SceneObject& place = type == EffectType::AnEyeForAnEye ? *soldier_.HeadBone() : soldier_.Object();
    Handle<SceneObject>& shown = shown_[type];
    if (shown) shown->SetActive(false);
    else shown = Template{EnumName(type)}.Create(place);
    shown->SetActive(true);
    SetLayerRecursively(*shown, soldier_.Object().Layer);
    return *shown;
}

bool SoldierEffects::IsShown(EffectType type) const {
    const auto shown = shown_.find(type);
    return shown != shown_.end() && shown->second && shown->second->IsActive();
}

void SoldierEffects::Apply(EffectType type) {
    using enum EffectType;
    if (type == None || !soldier_.Object().IsActive()) return;  // the soldier is hidden after the battle
    Logger::Log(Format("Apply effect {0} to soldier {1}", type, soldier_.Object().Name), DebugGroup::EFFECTS);
    if (type == DiscardSleep) return void(Discard(Sleep));
    if (type == EffectType::Disarm) return LoseWeapon();
    // These two end by themselves. While one is running, a second one of the same type is ignored.
    if ((type == InstantKarma || type == ReflectDamage) && Has(type)) return;
    if (type == InstantKarma) return DropHeavyObject();
    const Behaviour behaviour = BehaviourOf(type);
    if (behaviour.Lasts) Discard(type);  // the new effect replaces the old one
    // No second sound if the effect is still visible: each bullet of a burst may cause it again.
    if (behaviour.Lasts || !IsShown(type))
        ui::AudioController::PlayBattleSfx(behaviour.Sound, soldier_.Object());
    if (behaviour.Lasts) lasting_.insert(type);
    if (behaviour.HasParticles) {
        SceneObject& shown = Show(type);
        if (!behaviour.Lasts) HideAfter(shown, shownSeconds);
    }
    if (behaviour.State) soldier_.SetState(behaviour.State);
    if (behaviour.Action) soldier_.TriggerAction(behaviour.Action);
    if (type == ReflectDamage) IgnoreRepetitions(type);
    if (type == KeenEye) ApplyKeenEye();
    if (type == Sadist) ShowSadistDuringAttacks();
    BodyChanged();
}

/// Makes Has return true while the effect is visible, so that Apply ignores another effect of this type.
void SoldierEffects::IgnoreRepetitions(EffectType type) {
    lasting_.insert(type);
    soldier_.CallAfter(shownSeconds, [this, type] { lasting_.erase(type); });
}

void SoldierEffects::LoseWeapon() {
    if (soldier_.ShownWeapon() == noWeapon) return;
    soldier_.DropWeapon();
    soldier_.ChangeWeapon(noWeapon);
}

/// Lets a random heavy object fall on the soldier's present place, even if he moves away.
void SoldierEffects::DropHeavyObject() {
    constexpr float landsAfter = 0.3f, crouchDelay = 0.2f;
    SceneObject& soldier = soldier_.Object();
    ui::AudioController::PlayBattleSfx(BattleSfx::InstantKarma, soldier);  // whistles while it falls
    const SceneObject& fall = BattlePools::Instance()->ShowEffect("InstantKarma", {soldier.World().Position});
    std::vector<SceneObject*> things;
    for (SceneObject* each : fall.Children())
        if (each->Name.starts_with("InstantKarma")) things.push_back(each);
    SceneObject& thing = **SelectRandom(things, soldier_.Random);
    for (SceneObject* each : things) each->SetActive(each == &thing);
    ui::AudioController::PlayBattleSfx(FindEnum<BattleSfx>(thing.Name).value(), thing, {.Delay = landsAfter});
    IgnoreRepetitions(EffectType::InstantKarma);
    soldier_.CallAfter(crouchDelay, [this] {
        if (soldier_.Object().Layer != int(kestrova::Layer::WalkingDead))
            soldier_.TriggerAction("instantKarma");
    });
}

/// Adds a delay before each attack, and a laser beam if the weapon can have one.
void SoldierEffects::ApplyKeenEye() {
    constexpr float delayBeforeShoot = 0.5f;
    soldier_.DelayBeforeAttack = delayBeforeShoot;
    SceneObject& shown = *shown_[EffectType::KeenEye];
    const WeaponName weapon = soldier_.ShownWeapon();
    const bool takesLaser = Weapon::Of(weapon).TakesLaser;
    Logger::Log(Format("{0} effect KeenEye for the {1}", takesLaser ? "Apply" : "DO NOT apply", weapon),
                DebugGroup::BATTLE);
    if (takesLaser && !shown.GetBelow<KeenEyeLaser>()) Template{"KeenEyeLaser"}.Create(shown);
}

void SoldierEffects::ShowSadistDuringAttacks() {
    attacks_ = soldier_.Attacking.Connect([this] {
        attackEnd_ = soldier_.AnimationFinished.Once(
            [shown = Handle<SceneObject>(Show(EffectType::Sadist))] { FadeOut(shown); });
    });
}

void SoldierEffects::ShowJump(EffectType type, glm::vec3 destination) {
    constexpr double burstAfter = 0.5;
    const auto burst = [type](glm::vec3 place) {
        BattlePools::Instance()->ShowEffect(EnumName(type), {place});
    };
    burst(soldier_.Object().World().Position);
    soldier_.CallAfter(burstAfter, [burst, destination] { burst(destination); });
}

bool SoldierEffects::Discard(EffectType type) {
    if (lasting_.erase(type) == 0) return false;
    Logger::Log(
        Format("Discard continuous effect {0}, attached to soldier {1}", type, soldier_.Object().Name),
        DebugGroup::EFFECTS);
    if (BehaviourOf(type).Lasts) FadeOut(shown_[type]);
    if (BehaviourOf(type).State) soldier_.StartSteady();
    if (type == EffectType::AnEyeForAnEye) soldier_.SetAnimationSpeed(1);
    if (type == EffectType::Invisibility) SetTint(*soldier_.Body(), Color());
    if (type == EffectType::Sadist) attacks_ = {};
    return true;
}

void SoldierEffects::DiscardAll() {
    while (!lasting_.empty()) Discard(*lasting_.begin());
}

void SoldierEffects::BodyChanged() {
    if (Has(EffectType::AnEyeForAnEye)) {
        soldier_.SetAnimationSpeed(angryPace);
        // The effect was destroyed with the soldier's old head.
        if (!shown_[EffectType::AnEyeForAnEye]) Show(EffectType::AnEyeForAnEye);
    }
    if (Has(EffectType::Invisibility)) SetTint(*soldier_.Body(), ghostly);
}

}  // namespace kestrova::battle

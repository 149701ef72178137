#include "battle/soldiers/soldier_effects.h"

#include "battle/soldiers/animated_soldier.h"
#include "configuration/weapon.h"
#include "engine/layers.h"
#include "engine/render/particles.h"
#include "engine/utilities.h"
#include "foundation/collections.h"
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
        case Sadist:  // to be seen only while he attacks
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
        case ReflectDamage: return {.Lasts = true, .Sound = BattleSfx::ReflectDamage};
        case Regeneration:
        case RegenerationPlus: return {.Sound = BattleSfx::Regeneration};
        case AfghanSyndrome: return {.Sound = BattleSfx::AfghanSyndrome};
        default: return {};
    }
}

void SetTint(SceneObject& body, const Color& tint) {
    for (const Handle<MeshRenderer>& each : body.GetAllBelow<MeshRenderer>()) each->Tint = tint;
}

/// Particles that fly live on to their end.
void FadeOut(const Handle<SceneObject>& shown) {
    if (!shown) return;
    for (const Handle<ParticleSystem>& each : shown->GetAllBelow<ParticleSystem>()) each->Stop();
    shown->DestroyAfter(fadeSeconds);
}

}  // namespace

Handle<SceneObject> SoldierEffects::Show(EffectType type) {
    const bool isOnHead = type == EffectType::AnEyeForAnEye;
    const Handle<SceneObject> shown =
        Template{EnumName(type)}.Create(isOnHead ? soldier_.Head() : soldier_.Object());
    SetLayerRecursively(*shown, soldier_.Object().Layer);
    return shown;
}

void SoldierEffects::Apply(EffectType type) {
    using enum EffectType;
    if (type == None) return;
    if (type == DiscardSleep) return void(Discard(Sleep));
    if (type == EffectType::Disarm) return LoseWeapon();
    // These two end by themselves; a second one of the kind leaves them alone.
    if ((type == InstantKarma || type == ReflectDamage) && Has(type)) return;
    if (type == InstantKarma) return DropKarma();
    const Behaviour behaviour = BehaviourOf(type);
    if (behaviour.Lasts) Discard(type);  // a fresh one takes the place of the old one
    ui::AudioController::PlayBattleSfx(behaviour.Sound, soldier_.Object());
    const Handle<SceneObject> shown = behaviour.HasParticles ? Show(type) : Handle<SceneObject>();
    if (behaviour.Lasts) lasting_[type] = shown;
    else if (shown) shown->DestroyAfter(shownSeconds);
    if (behaviour.State) soldier_.SetState(behaviour.State);
    if (behaviour.Action) soldier_.TriggerAction(behaviour.Action);
    if (type == ReflectDamage) EndBySelf(type, shownSeconds);
    if (type == KeenEye) AimKeenly();
    if (type == Sadist) AttackSadistically();
    BodyChanged();
}

void SoldierEffects::EndBySelf(EffectType type, double seconds) {
    soldier_.CallAfter(seconds, [this, type, shown = lasting_[type]] {
        if (const auto found = lasting_.find(type); found != lasting_.end() && found->second == shown)
            Discard(type);
    });
}

void SoldierEffects::LoseWeapon() {
    if (soldier_.ShownWeapon() == WeaponName::None) return;
    soldier_.DropWeapon();
    soldier_.ChangeWeapon(WeaponName::None);
}

/// Something heavy falls where he stands, wherever he goes then.
void SoldierEffects::DropKarma() {
    constexpr float soundDelay = 0.3f, crouchDelay = 0.2f;
    SceneObject& soldier = soldier_.Object();
    ui::AudioController::PlayBattleSfx(BattleSfx::InstantKarma, soldier, {.Delay = soundDelay});
    const Handle<SceneObject> fall = Template{"InstantKarma"}.CreateAt({soldier.World().Position});
    std::vector<SceneObject*> things;
    for (SceneObject* each : fall->Children())
        if (each->Name.starts_with("InstantKarma")) things.push_back(each);
    SceneObject& thing = **SelectRandom(things, soldier_.Random);
    thing.SetActive(true);
    ui::AudioController::PlayBattleSfx(FindEnum<BattleSfx>(thing.Name).value(), thing);
    fall->DestroyAfter(shownSeconds);
    lasting_[EffectType::InstantKarma] = fall;
    EndBySelf(EffectType::InstantKarma, shownSeconds);
    soldier_.CallAfter(crouchDelay, [this] {
        if (soldier_.Object().Layer != int(kestrova::Layer::WalkingDead))
            soldier_.TriggerAction("instantKarma");
    });
}

/// He takes his time, and a beam shows at whom he aims.
void SoldierEffects::AimKeenly() {
    constexpr float delayBeforeShoot = 0.5f;
    soldier_.DelayBeforeAttack = delayBeforeShoot;
    if (Weapon::Of(soldier_.ShownWeapon()).TakesLaser)
        Template{"KeenEyeLaser"}.Create(lasting_[EffectType::KeenEye]);
}

void SoldierEffects::AttackSadistically() {
    attacks_ = soldier_.Attacking.Connect([this] {
        attackEnd_ = soldier_.AnimationFinished.Once([shown = Show(EffectType::Sadist)] { FadeOut(shown); });
    });
}

void SoldierEffects::ShowJump(EffectType type, glm::vec3 destination) {
    constexpr double burstAfter = 0.5;
    const auto burst = [type](glm::vec3 place) {
        Template{EnumName(type)}.CreateAt({place})->DestroyAfter(shownSeconds);
    };
    burst(soldier_.Object().World().Position);
    soldier_.CallAfter(burstAfter, [burst, destination] { burst(destination); });
}

bool SoldierEffects::Discard(EffectType type) {
    const auto found = lasting_.find(type);
    if (found == lasting_.end()) return false;
    FadeOut(found->second);
    lasting_.erase(found);
    if (BehaviourOf(type).State) soldier_.StartSteady();
    if (type == EffectType::AnEyeForAnEye) soldier_.SetBodySpeed(1);
    if (type == EffectType::Invisibility) SetTint(*soldier_.Body(), Color());
    if (type == EffectType::Sadist) attacks_ = {};
    return true;
}

void SoldierEffects::DiscardAll() {
    while (!lasting_.empty()) Discard(lasting_.begin()->first);
}

void SoldierEffects::BodyChanged() {
    if (Has(EffectType::AnEyeForAnEye)) {
        soldier_.SetBodySpeed(angryPace);
        Handle<SceneObject>& shown = lasting_[EffectType::AnEyeForAnEye];
        if (!shown) shown = Show(EffectType::AnEyeForAnEye);  // the one before went with his old head
    }
    if (Has(EffectType::Invisibility)) SetTint(*soldier_.Body(), ghostly);
}

}  // namespace kestrova::battle

#include "battle/soldiers/animated_soldier.h"

#include "battle/soldiers/weapon_look.h"
#include "engine/render/renderers.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "engine/utilities.h"
#include "foundation/asset_names.h"
#include "foundation/assets.h"
#include "scene/soldiers/soldier_assembler.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::battle {

REGISTER_COMPONENT(AnimatedSoldier)

using namespace Constants::Animation;

constexpr float attackThreshold = 0.5f;   // of the clips' attackCurve
constexpr float fullPace = 0.5f;          // what the animation takes as a sprint
constexpr float stunSeconds = 2.417f;     // how long somebody twitches before he falls
constexpr float explosionSeconds = 0.9f;  // how long he flies
constexpr float thinWeapon = 0.01f;

static bool IsShocking(WeaponName weapon) {
    return weapon == WeaponName::ShockingLauncher || weapon == WeaponName::Shocker ||
           weapon == WeaponName::Guitar;
}
static bool IsBazooka(WeaponName weapon) {
    using enum WeaponName;
    return weapon == RocketLauncher1 || weapon == RocketLauncher2 || weapon == BossRocketLauncher2 ||
           weapon == Quorvex1;
}

static const char* SufferingFrom(const WeaponAttackInfo& attack, bool isSecondVariant) {
    using enum WeaponName;
    const WeaponName weapon = attack.WeaponName;
    if (IsShocking(weapon)) return "defenseless";
    if (weapon == None || IsMeleeWeapon(weapon)) return "sufferFromHands";
    if (IsBazooka(weapon)) return "sufferFromBazooka";
    if (WeaponLook::Of(weapon).Model == std::string_view("Grenade")) return "sufferFromGrenade";
    if ((weapon == HookShotgun || weapon == BossHookShotgun) && !attack.IsPrimaryAttack())
        return "sufferFromHook";
    return isSecondVariant ? "sufferFromWeapon2" : "sufferFromWeapon1";
}

void AnimatedSoldier::Initialize(const model::AbstractSoldierData& looks, WeaponName weapon) {
    looks_ = looks;
    BuildBody(weapon);
}

/// The weapon's model takes the place of the one that the figure holds; its muzzle moves along.
static void Arm(SceneObject& body, const char* model) {
    for (const Handle<MeshRenderer>& each : body.GetAllBelow<MeshRenderer>(Inactive::Included)) {
        if (each->Object().Name != "Weapon") continue;
        if (!model) return each->Object().SetActive(false);
        each->Shape = Assets::Load<Mesh>(std::string("Weapons/") + model);
        for (const Mesh::Point& point : each->Shape->Points)
            if (const Handle<SceneObject> found = each->Object().FindChild(point.Name))
                found->SetLocal({point.Position, point.Rotation, glm::vec3(1)});
    }
}

void AnimatedSoldier::BuildBody(WeaponName weapon) {
    const Handle<SceneObject> former = body_;
    const WeaponLook look = WeaponLook::Of(weapon);
    body_ = CreateObject("Body", Object());
    body_->SetLocal({});
    body_->SetActive(false);  // until everything is as it shall be
    const Handle<SceneObject> figure = Figure.Create(*body_);
    animator_ = figure->Get<Animator>();
    animator_->File = look.Animation;
    Arm(*figure, look.Model);
    scene::SoldierAssembler::BuildAvatar(*figure, looks_);
    SetLayerRecursively(*body_, Object().Layer);
    body_->SetActive(true);
    weapon_ = weapon;
    animator_->SetTrigger(state_);
    animator_->Advance(1);
    if (former) former->Destroy();
    BodyChanged();
}

void AnimatedSoldier::SetState(std::string_view state) {
    state_ = state;
    animator_->SetTrigger(state);
}

void AnimatedSoldier::TriggerAction(std::string_view action) {
    animator_->SetTrigger(action);
    isActing_ = true;
}

void AnimatedSoldier::StartAttack(WeaponAttackType type) {
    StartTakingAim.Raise();
    const bool isPrimary = type == WeaponAttackType::Primary;
    const bool isSecondVariant = Random.Range(0, 2) == 1 && animator_->HasParameter("attack2");
    const char* const action = !isPrimary ? "secondaryAttack" : isSecondVariant ? "attack2" : "attack";
    if (isPrimary && DelayBeforeAttack > 0)
        CallAfter(DelayBeforeAttack, [=, this] { StartSpecialAttack(action); });
    else StartSpecialAttack(action);
}

void AnimatedSoldier::StartSpecialAttack(std::string_view action) {
    TriggerAction(action);
    isAttackAwaited_ = true;
}

void AnimatedSoldier::Suffer(const WeaponAttackInfo& attack, bool isCritical) {
    if (isCritical) ui::AudioController::PlayBattleSfx(ui::AudioKeys::BattleSfx::Suffer, Object());
    animator_->SetFloat("recoveryNormTime", Random.Range(0.f, 1.f));
    TriggerAction(SufferingFrom(attack, Random.Range(0, 2) == 1));
}

float AnimatedSoldier::GetSufferingDuration(const WeaponAttackInfo& attack) const {
    if (IsBazooka(attack.WeaponName)) return explosionSeconds;
    return IsShocking(attack.WeaponName) && attack.WeaponName != WeaponName::Guitar ? stunSeconds : 0;
}

void AnimatedSoldier::Cry() {
    using enum ui::AudioKeys::BattleSfx;
    ui::AudioController::PlayBattleSfx(IsEnemySoldier(looks_.Class) ? DeathEnemy : DeathTrooper, Object(),
                                       {.Pitch = ui::AudioController::GetTrooperPitch()});
}

/// He speeds up and slows down again; his legs keep pace.
static std::function<void()> KeepPace(Handle<Animator> animator, float seconds) {
    return [animator, seconds, passed = 0.f]() mutable {
        passed += GameClock().Delta;
        const float share = std::min(passed / seconds, 1.f);
        if (animator)
            animator->SetFloat("speed", (1 - std::cos(2 * std::numbers::pi_v<float> * share)) / 2 * fullPace);
    };
}

float AnimatedSoldier::Run(const std::vector<glm::vec3>& path, Way way, float speedFactor) {
    const Path line(path);
    const float seconds = std::max(line.Length() / (RUN_SPEED * speedFactor), 0.01f);
    SetState(way == Way::Forward ? "moveForward" : "moveBackward");
    Tweens::MoveAlong(Object(), line,
                      {.Name = "MoveTo",
                       .Time = seconds,
                       .FacesPath = way == Way::Forward,
                       .Step = KeepPace(animator_, seconds),
                       .Done = [this] {
                           animator_->SetFloat("speed", 0);
                           StartSteady();
                           MoveEnded.Raise();
                       }});
    return seconds;
}

static glm::quat Towards(const SceneObject& from, glm::vec3 place) {
    const glm::vec3 way = place - from.World().Position;
    return LookAlong({way.x, 0, way.z});
}

void AnimatedSoldier::LookAt(glm::vec3 place, float seconds) {
    Tweens::Turn(Object(), Towards(Object(), place),
                 {.Name = "LookAt", .Time = seconds, .Ease = Ease::OutSine});
}

void AnimatedSoldier::Face(glm::vec3 place) {
    Tweens::Stop(Object(), "LookAt");
    Object().SetRotation(Towards(Object(), place));
}

Routine AnimatedSoldier::Knockback(glm::vec3 place) {
    constexpr float getUpSeconds = 0.4f;
    TriggerAction("knockback");
    Tweens::Move(Object(), place, {.Name = "ThrowTo", .Time = SOLDIER_THROW_TIME, .Ease = Ease::OutSine});
    co_await Seconds(SOLDIER_THROW_TIME + getUpSeconds);
}

void AnimatedSoldier::ChangeWeapon(WeaponName weapon) {
    change_.Stop();
    change_ = StartRoutine(SwapWeapon(weapon));
}

static Handle<SceneObject> WeaponOf(const SceneObject& body) {
    for (const Handle<MeshRenderer>& each : body.GetAllBelow<MeshRenderer>())
        if (each->Object().Name == "Weapon") return each->Object();
    return {};
}

/// The old one shrinks away, the new one grows into his hand.
Routine AnimatedSoldier::SwapWeapon(WeaponName weapon) {
    if (const Handle<SceneObject> shown = WeaponOf(*body_))
        Tweens::Resize(*shown, glm::vec3(thinWeapon), {.Time = HIDE_WEAPON_DURATION});
    co_await Seconds(HIDE_WEAPON_DURATION);
    BuildBody(weapon);
    if (const Handle<SceneObject> shown = WeaponOf(*body_)) {
        shown->SetLocalScale(glm::vec3(thinWeapon));
        Tweens::Resize(*shown, glm::vec3(1), {.Time = HIDE_WEAPON_DURATION});
    }
    co_await Seconds(HIDE_WEAPON_DURATION);
    ChangeWeaponEnded.Raise();
}

static Handle<SceneObject> FindBelow(SceneObject& object, std::string_view name) {
    if (object.Name == name) return object;
    for (SceneObject* each : object.Children())
        if (const Handle<SceneObject> found = FindBelow(*each, name)) return found;
    return {};
}

Handle<SceneObject> AnimatedSoldier::Muzzle() const {
    const Handle<SceneObject> muzzle = FindBelow(*body_, "Muzzle");
    return muzzle && muzzle->IsActive() ? muzzle : FindBelow(*body_, "RightHand");
}

Handle<SceneObject> AnimatedSoldier::Head() const { return FindBelow(*body_, "Trooper_Head"); }

void AnimatedSoldier::SetBodySpeed(float factor) { animator_->Speed = factor; }

bool AnimatedSoldier::IsActing() const {
    for (const std::string_view name : {"BodyTop", "SolidActions"}) {
        const int layer = animator_->LayerIndex(name);
        const std::string empty = std::string(name) + ".Empty";
        if (animator_->IsInTransition(layer) ? !(animator_->NextState(layer) == NameHash(empty))
                                             : !(animator_->CurrentState(layer) == NameHash(empty)))
            return true;
    }
    return false;
}

/// Each attack has its moment: when its curve says so, or at its end.
void AnimatedSoldier::LateFrame() {
    if (!animator_ || !isActing_) return;
    const bool isOver = !IsActing();
    if (isAttackAwaited_ && (isOver || animator_->GetFloat("attackCurve") > attackThreshold)) {
        isAttackAwaited_ = false;
        Attacking.Raise();
    }
    if (!isOver) return;
    isActing_ = false;
    AnimationFinished.Raise();
}

}  // namespace kestrova::battle

#include "battle/soldiers/animated_soldier.h"

#include "configuration/weapon.h"
#include "engine/render/renderers.h"
#include "engine/templates/register_component.h"
#include "engine/tween/ease.h"
#include "engine/tween/tween.h"
#include "engine/utilities.h"
#include "foundation/asset_names.h"
#include "foundation/assets.h"
#include "foundation/game/battle_sfx_names.h"
#include "foundation/trace.h"
#include "scene/soldiers/detachable_equipment.h"
#include "scene/soldiers/gradual_turn.h"
#include "scene/soldiers/minigun_rotation_controller.h"
#include "scene/soldiers/soldier_assembler.h"
#include "ui/sounds/audio_controller.h"

#include <numbers>

namespace kestrova::battle {

REGISTER_COMPONENT(AnimatedSoldier)

using namespace Constants::Animation;

constexpr float attackThreshold = 0.5f;  // value of the clips' attackCurve at which Attacking is raised
constexpr float fullPace = 0.5f;         // the animator's "speed" for a sprint
constexpr float thinWeapon = 0.01f;

static const char* SufferingFrom(const WeaponAttackInfo& attack, bool isSecondVariant) {
    switch (WeaponProperties::Of(attack).Impact) {
        case WeaponImpact::Blow: return "sufferFromHands";
        case WeaponImpact::Blast: return "sufferFromGrenade";
        case WeaponImpact::Rocket: return "sufferFromBazooka";
        case WeaponImpact::Shock: return "defenseless";
        case WeaponImpact::Hook: return "sufferFromHook";
        case WeaponImpact::Bullet: break;
    }
    return isSecondVariant ? "sufferFromWeapon2" : "sufferFromWeapon1";
}

static void SetTrigger(Animator& animator, std::string_view trigger) {
    animator.SetTrigger(trigger);
    LogIfGroupActive(DebugGroup::MECANIM, "{0} {1} -- Trigger \"set {2}; reset \"",
                     animator.Object().Parent()->Name, GameClock().Now, trigger);
}

void AnimatedSoldier::Initialize(const model::AbstractSoldierData& looks, WeaponName weapon) {
    looks_ = looks;
    BuildBody(weapon);
}

void AnimatedSoldier::BuildBody(WeaponName weapon) {
    const Handle<SceneObject> former = body_;
    body_ = CreateObject("Body", Object());
    body_->SetLocal({});
    body_->SetActive(false);  // until the body is complete
    const Handle<SceneObject> figure = Figure.Create(*body_);
    SoldierAssembler::Arm(*figure, weapon);
    SoldierAssembler::BuildAvatar(*figure, looks_);
    animator_ = figure->Get<Animator>();
    SetLayerRecursively(*body_, Object().Layer);
    body_->SetActive(true);
    weapon_ = weapon;
    muzzle_ = 1;
    animator_->SetFloat("breath", Random.Range(0.82f, 1.18f));  // so that soldiers don't breathe in step
    SetTrigger(*animator_, state_);
    animator_->Advance(1 + Random.Range(0.f, 1.8f));
    if (former) former->Destroy();
    BodyChanged();
}

void AnimatedSoldier::SetState(std::string_view state) {
    state_ = state;
    SetTrigger(*animator_, state);
}

/// A standing soldier plays his actions with his whole body, a running one only with the upper half.
static void ActWithWholeBody(Animator& animator, bool isWhole) {
    animator.SetLayerWeight(animator.LayerIndex("Body"), isWhole ? 1.f : 0.f);
    animator.SetLayerWeight(animator.LayerIndex("BodyTop"), isWhole ? 0.f : 1.f);
}

void AnimatedSoldier::TriggerAction(std::string_view action) {
    const NameHash motion = animator_->CurrentState(animator_->LayerIndex("Locomotions"));
    ActWithWholeBody(*animator_, motion == NameHash("Locomotions.Empty"));
    SetTrigger(*animator_, action);
    isActing_ = true;
    actionFrame_ = GameClock().Frame;
}

void AnimatedSoldier::StartAttack(WeaponAttackType type) {
    StartTakingAim.Raise();
    const bool isPrimary = type == WeaponAttackType::Primary;
    const bool isSecondVariant = Random.Range(0, 2) == 1 && animator_->HasParameter("attack2");
    const char* const action = !isPrimary ? "secondaryAttack" : isSecondVariant ? "attack2" : "attack";
    if (!isPrimary || DelayBeforeAttack <= 0) return StartSpecialAttack(action);
    SetTrigger(*animator_, "takeAim");  // he may still be reloading
    CallAfter(DelayBeforeAttack, [=, this] { StartSpecialAttack(action); });
}

void AnimatedSoldier::StartSpecialAttack(std::string_view action) {
    Logger::Log(Format("{0} Animation event 'StartAttacking' was fired", Object().Name), DebugGroup::MECANIM);
    TriggerAction(action);
    isAttackAwaited_ = true;
    if (const auto barrels = body_->GetBelow<scene::MinigunRotationController>()) barrels->StartAttack();
}

void AnimatedSoldier::Suffer(const WeaponAttackInfo& attack, bool isCritical) {
    if (isCritical) ui::AudioController::PlayBattleSfx(ui::AudioKeys::BattleSfx::Suffer, Object());
    animator_->SetFloat("recoveryNormTime", Random.Range(0.f, 1.f));
    TriggerAction(SufferingFrom(attack, Random.Range(0, 2) == 1));
}

float AnimatedSoldier::GetSufferingDuration(const WeaponAttackInfo& attack) const {
    return WeaponProperties::Of(attack).AgonySeconds;
}

void AnimatedSoldier::PlayDeathSound(float delay) {
    using enum ui::AudioKeys::BattleSfx;
    ui::AudioController::PlayBattleSfx(IsEnemySoldier(looks_.Class) ? DeathEnemy : DeathTrooper, Object(),
                                       {.Delay = delay, .Pitch = ui::AudioController::GetTrooperPitch()});
}

/// Makes a step function for a tween that lets the feet keep pace with the ground. A run has whole strides, because the
/// running animations begin and end with the feet where a standing soldier has them.
std::function<void()> AnimatedSoldier::MatchStride(float seconds, float length) {
    constexpr float mostPerSecond = 3.3f;
    const float strideLength = animator_->Object().World().Scale.y;  // 1 for usual soldiers
    const float strides = std::max(std::round(std::min(length / strideLength, mostPerSecond * seconds)), 1.f);
    return [this, seconds, strides, passed = 0.f, before = 0.f]() mutable {
        passed += GameClock().Delta;
        const float share = std::min(passed / seconds, 1.f);
        const float now = Eased(Ease::InOutSine, share), way = now - std::exchange(before, now);
        animator_->SetFloat("speed", (1 - std::cos(2 * std::numbers::pi_v<float> * share)) / 2 * fullPace);
        if (way > 0) animator_->SetFloat("stride", strides * way / (GameClock().Delta * animator_->Speed));
    };
}

static glm::quat Towards(const SceneObject& from, glm::vec3 place) {
    const glm::vec3 way = place - from.World().Position;
    return LookAlong({way.x, 0, way.z});
}

float AnimatedSoldier::Run(const std::vector<glm::vec3>& path, Way way, float speedFactor) {
    const Path line(path);
    const float seconds = std::max(line.Length() / (RUN_SPEED * speedFactor), 0.01f);
    const bool turns = way == Way::Forward;
    // A turn that is still running would go on after a short run, with a jerk.
    if (turns) Tweens::Stop(Object(), "LookAt");
    const char* const running = turns ? "moveForward" : "moveBackward";
    SetState(running);
    std::function<void()> keepPace = [] {};
    if (line.Length() < VisibleStep::Longest) {
        animator_->SetFloat("speed", 0);
        step_.Begin({path.back(), turns ? Towards(Object(), path.back()) : Object().World().Rotation});
    } else {
        step_.Interrupt();
        ActWithWholeBody(*animator_, false);  // an attack may still be running
        keepPace = MatchStride(seconds, line.Length());
    }
    const auto step = [keepPace, turn = scene::TurnGradually(Object(), seconds)] {
        keepPace();
        turn();
    };
    Tweens::MoveAlong(
        Object(), line,
        {.Name = "MoveTo", .Time = seconds, .FacesPath = turns, .Step = step, .Done = [this, running] {
             animator_->SetFloat("speed", 0);
             if (state_ == running) StartSteady();  // otherwise he has died or fallen asleep
             MoveEnded.Raise();
         }});
    return seconds;
}

void AnimatedSoldier::LookAt(glm::vec3 place, float seconds) {
    const glm::quat to = Towards(Object(), place);
    if (!step_.IsShown() && !Tweens::IsRunning(Object(), "MoveTo"))
        step_.Begin({Object().World().Position, to}, seconds);
    Tweens::Turn(Object(), to, {.Name = "LookAt", .Time = seconds});
}

void AnimatedSoldier::Face(glm::vec3 place) {
    step_.End();
    Tweens::Stop(Object(), "LookAt");
    Object().SetRotation(Towards(Object(), place));
}

Routine AnimatedSoldier::Knockback(glm::vec3 place) {
    constexpr float getUpSeconds = 0.4f;
    TriggerAction("knockback");
    Tweens::Move(Object(), place, {.Name = "ThrowTo", .Time = SOLDIER_THROW_TIME, .Ease = Ease::OutSine});
    co_await Seconds(SOLDIER_THROW_TIME + getUpSeconds);
}

bool AnimatedSoldier::IsLying() const {
    const NameHash action = animator_->CurrentState(animator_->LayerIndex("SolidActions"));
    return action == NameHash("SolidActions.Knockback") ||
           action == NameHash("SolidActions.SufferFromBazooka");
}

Routine AnimatedSoldier::StandUp() {
    constexpr float hurry = 1.7f;
    if (!IsLying()) co_return;
    const Handle<AnimatedSoldier> self = this;
    const float pace = animator_->Speed;
    SetAnimationSpeed(pace * hurry);
    co_await Until([&] { return !self || !self->IsLying(); });
    if (self) SetAnimationSpeed(pace);
}

void AnimatedSoldier::ChangeWeapon(WeaponName weapon) {
    change_.Stop();
    change_ = StartRoutine(SwapWeapon(weapon));
}

/// Shrinks the old weapon, rebuilds the body, then lets the new weapon grow.
Routine AnimatedSoldier::SwapWeapon(WeaponName weapon) {
    if (const Handle<SceneObject> shown = SoldierAssembler::WeaponObject(*body_))
        Tweens::Resize(*shown, glm::vec3(thinWeapon), {.Time = HIDE_WEAPON_DURATION});
    co_await Seconds(HIDE_WEAPON_DURATION);
    BuildBody(weapon);
    if (const Handle<SceneObject> shown = SoldierAssembler::WeaponObject(*body_)) {
        shown->SetLocalScale(glm::vec3(thinWeapon));
        Tweens::Resize(*shown, glm::vec3(1), {.Time = HIDE_WEAPON_DURATION});
    }
    co_await Seconds(HIDE_WEAPON_DURATION);
    ChangeWeaponEnded.Raise();
}

void AnimatedSoldier::DropWeapon(float ahead) {
    constexpr double seconds = 1;
    const glm::vec3 away = Object().World().Forward() * ahead;
    if (const Handle<SceneObject> weapon = SoldierAssembler::WeaponObject(*body_))
        scene::Detach(*weapon, away + glm::vec3(0, 2.6f, 0), seconds);
}

void AnimatedSoldier::LoseHat() {
    constexpr double seconds = 2.5;
    for (const Handle<MeshRenderer>& each : body_->GetAllBelow<MeshRenderer>())
        if (each->Object().Name == "Helmet")
            return scene::Detach(each->Object(), {Random.Range(-1.f, 1.f), 3.4f, Random.Range(-1.f, 1.f)},
                                 seconds);
}

void AnimatedSoldier::LoseCigar() {
    constexpr double seconds = 3.5;
    if (const Handle<SceneObject> cigar = Bone("Cigar"))
        scene::Detach(*cigar, Object().World().Forward() * 0.5f + glm::vec3(0, 1, 0), seconds);
}

static Handle<SceneObject> FindBelow(SceneObject& object, std::string_view name) {
    if (object.Name == name) return object;
    for (SceneObject* each : object.Children())
        if (const Handle<SceneObject> found = FindBelow(*each, name)) return found;
    return {};
}

Handle<SceneObject> AnimatedSoldier::Bone(std::string_view name) const { return FindBelow(*body_, name); }

static std::string MuzzleName(int number) {
    return number == 1 ? "Muzzle" : "Muzzle" + std::to_string(number);
}

void AnimatedSoldier::TakeNextMuzzle() { muzzle_ += bool(Bone(MuzzleName(muzzle_ + 1))); }

Handle<SceneObject> AnimatedSoldier::Muzzle() const {
    const Handle<SceneObject> muzzle = Bone(MuzzleName(muzzle_));
    return muzzle && muzzle->IsActive() ? muzzle : Bone("RightHand");
}

Handle<SceneObject> AnimatedSoldier::HeadBone() const { return Bone("Trooper_Head"); }

void AnimatedSoldier::SetAnimationSpeed(float factor) { animator_->Speed = factor; }

/// Whether the layer plays an action.
static bool IsActive(const Animator& animator, const std::string& layer) {
    const int index = animator.LayerIndex(layer);
    const NameHash state =
        animator.IsInTransition(index) ? animator.NextState(index) : animator.CurrentState(index);
    return !(state == NameHash(layer + ".Empty"));
}

bool AnimatedSoldier::IsActing() const {
    return IsActive(*animator_, "BodyTop") || IsActive(*animator_, "SolidActions");
}

/// A soldier who falls or is thrown doesn't finish his step.
void AnimatedSoldier::ShowStep() {
    if (!step_.IsShown()) return;
    const bool stands = state_ == "steady" || state_ == "moveForward" || state_ == "moveBackward";
    if (!stands || IsActive(*animator_, "SolidActions")) step_.Interrupt();
    step_.Show();
}

/// Raises Attacking when the clip's attackCurve passes the threshold, at the latest at the end of the animation. Then
/// raises AnimationFinished.
void AnimatedSoldier::LateFrame() {
    ShowStep();
    if (!animator_ || !isActing_ || actionFrame_ == GameClock().Frame) return;
    const bool isOver = !IsActing(), isMoment = animator_->GetFloat("attackCurve") > attackThreshold;
    if (isAttackAwaited_ && (isOver || isMoment)) {
        isAttackAwaited_ = false;
        // LogWarning would write the warning even if its group is switched off.
        if (!isMoment && Logger::IsGroupActive(DebugGroup::MECANIM))
            Logger::LogWarning(
                Format("{0} Attack events was not fired in a proper way. Forcing animation events. "
                       "Please check animation curves.",
                       Object().Name),
                DebugGroup::MECANIM);
        Logger::Log(Format("{0} Animation event 'Attacking' was fired", Object().Name), DebugGroup::MECANIM);
        Attacking.Raise();
    }
    if (!isOver) return;
    isActing_ = false;
    AnimationFinished.Raise();
}

}  // namespace kestrova::battle

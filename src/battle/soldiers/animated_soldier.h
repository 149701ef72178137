#pragma once

#include "battle/soldiers/visible_step.h"
#include "engine/animation/animator.h"
#include "engine/templates/templates.h"
#include "foundation/random.h"
#include "foundation/battle/damage_log.h"
#include "records/army_data.h"

namespace kestrova::battle {

/// A soldier with animations for running, fighting and being hit. His body is a child object, which is rebuilt for each
/// weapon, because his posture depends on the weapon.
class AnimatedSoldier : public Component {
    COMPONENT(AnimatedSoldier, Component)
    FIELD(Template, Figure, "trooper")
    float DelayBeforeAttack = 0;  // seconds between StartTakingAim and the attack
    kestrova::Random Random;

    Event<> StartTakingAim;
    Event<> Attacking;          // a blow lands or the first shot is fired now
    Event<> AnimationFinished;  // the action of TriggerAction has ended
    Event<> MoveEnded;
    Event<> ChangeWeaponEnded;

    void Initialize(const model::AbstractSoldierData& looks, WeaponName weapon);

    /// SetState changes the animation that lasts, TriggerAction plays one once. The names are those of
    /// assets/animation/soldier.json.
    void SetState(std::string_view state);
    void TriggerAction(std::string_view action);
    void StartSteady() { SetState("steady"); }
    void StartAttack(WeaponAttackType type);
    void StartSpecialAttack(std::string_view action);
    void Suffer(const WeaponAttackInfo& attack, bool isCritical);
    float GetSufferingDuration(const WeaponAttackInfo& attack) const;
    void PlayDeathSound(float delay = 0);

    enum class Way { Forward, Backward };  // Backward: runs without turning round
    /// Runs along the path. Returns the seconds until MoveEnded.
    float Run(const std::vector<glm::vec3>& path, Way way = Way::Forward, float speedFactor = 1);
    void LookAt(glm::vec3 place, float seconds);
    void Face(glm::vec3 place);  // turns at once, without animation
    Routine Knockback(glm::vec3 place);
    bool IsLying() const;  // whether he lies on the ground alive, after an explosion or a throw
    Routine StandUp();
    virtual void ChangeWeapon(WeaponName weapon);
    /// The weapon flies out of the soldier's hands; `ahead`: metres a second forward.
    void DropWeapon(float ahead = 0.6f);
    void LoseHat();
    void LoseCigar();

    WeaponName ShownWeapon() const { return weapon_; }
    Handle<SceneObject> Muzzle() const;  // the right hand if the weapon has no muzzle
    /// Changes to the weapon's next muzzle, if it has another one.
    void TakeNextMuzzle();
    Handle<SceneObject> HeadBone() const;
    Handle<SceneObject> Body() const { return body_; }
    Handle<SceneObject> Bone(std::string_view name) const;
    const model::AbstractSoldierData& Looks() const { return looks_; }
    void SetAnimationSpeed(float factor);

    void LateFrame() override;

protected:
    virtual void BodyChanged() {}

private:
    void BuildBody(WeaponName weapon);
    Routine SwapWeapon(WeaponName weapon);
    std::function<void()> MatchStride(float seconds, float length);
    bool IsActing() const;
    void ShowStep();

    model::AbstractSoldierData looks_;
    WeaponName weapon_ = noWeapon;
    Handle<SceneObject> body_;
    Handle<Animator> animator_;
    std::string state_ = "steady";
    RoutineHandle change_;
    VisibleStep step_{*this};
    int muzzle_ = 1;
    bool isActing_ = false;
    /// Frame of the last TriggerAction; the animator may react one frame later.
    std::uint64_t actionFrame_ = 0;
    bool isAttackAwaited_ = false;
};

}  // namespace kestrova::battle

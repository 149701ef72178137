#pragma once

#include "engine/animation/animator.h"
#include "engine/templates/templates.h"
#include "foundation/random.h"
#include "foundation/battle/damage_log.h"
#include "records/army_data.h"

namespace kestrova::battle {

/// A soldier who runs, fights and suffers. His body hangs below this object and is made anew for each weapon, because
/// that decides how he holds himself.
class AnimatedSoldier : public Component {
    COMPONENT(AnimatedSoldier, Component)
    FIELD(Template, Figure, "trooper")
    float DelayBeforeAttack = 0;  // while he takes aim
    kestrova::Random Random;

    Event<> StartTakingAim;
    Event<> Attacking;          // the moment in which a blow lands or the first shot is fired
    Event<> AnimationFinished;  // of what TriggerAction began
    Event<> MoveEnded;
    Event<> ChangeWeaponEnded;

    void Initialize(const model::AbstractSoldierData& looks, WeaponName weapon);

    /// What he does from now on, and what he does once. The names are those of assets/animation/soldier.json.
    void SetState(std::string_view state);
    void TriggerAction(std::string_view action);
    void StartSteady() { SetState("steady"); }
    void StartAttack(WeaponAttackType type);
    void StartSpecialAttack(std::string_view action);
    void Suffer(const WeaponAttackInfo& attack, bool isCritical);
    float GetSufferingDuration(const WeaponAttackInfo& attack) const;
    void Cry();  // his last one

    enum class Way { Forward, Backward };  // backward: he keeps facing where he came from
    /// Gives the seconds that it takes.
    float Run(const std::vector<glm::vec3>& path, Way way = Way::Forward, float speedFactor = 1);
    void LookAt(glm::vec3 place, float seconds);
    void Face(glm::vec3 place);  // at once
    Routine Knockback(glm::vec3 place);
    bool Lies() const;  // he was thrown, and has not got up yet
    Routine StandUp();
    virtual void ChangeWeapon(WeaponName weapon);
    void DropWeapon();  // it flies out of his hands
    void LoseHat();
    void LoseCigar();

    WeaponName ShownWeapon() const { return weapon_; }
    Handle<SceneObject> Muzzle() const;  // without one: his hand
    void TakeNextMuzzle();               // of a weapon that has several; the last one stays
    Handle<SceneObject> Head() const;
    Handle<SceneObject> Body() const { return body_; }
    Handle<SceneObject> Bone(std::string_view name) const;
    const model::AbstractSoldierData& Looks() const { return looks_; }
    void SetBodySpeed(float factor);

    void LateFrame() override;

protected:
    virtual void BodyChanged() {}

private:
    void BuildBody(WeaponName weapon);
    Routine SwapWeapon(WeaponName weapon);
    std::function<void()> KeepPace(float seconds, float length);
    std::function<void()> StepOnTheSpot(float seconds, float angle);
    bool IsActing() const;

    model::AbstractSoldierData looks_;
    WeaponName weapon_ = WeaponName::None;
    Handle<SceneObject> body_;
    Handle<Animator> animator_;
    std::string state_ = "steady";
    RoutineHandle change_;
    int muzzle_ = 1;
    bool isActing_ = false;
    std::uint64_t actionFrame_ = 0;  // when it was triggered: the animation may see it a frame later
    bool isAttackAwaited_ = false;
};

}  // namespace kestrova::battle

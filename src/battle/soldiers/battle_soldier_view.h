#pragma once

#include "battle/soldiers/animated_soldier.h"
#include "battle/soldiers/battle_marks.h"
#include "battle/soldiers/soldier_effects.h"
#include "battle/soldiers/touchable_soldier.h"
#include "battle/squads/battle_soldier.h"

namespace kestrova::battle {

/// Shows a BattleSoldier on the battlefield.
class BattleSoldierView : public AnimatedSoldier, public TouchableSoldier {
    COMPONENT(BattleSoldierView, AnimatedSoldier)
    SoldierEffects Effects{*this};
    Event<SoldierIdentity> Touched;  // a finger has come down on the soldier
    Event<SoldierIdentity> Tapped;
    bool IsIngameInteractionEnabled = false;  // a tap on the soldier shows his health bar

    void Initialize(std::shared_ptr<BattleSoldier> soldier);

    const SoldierIdentity& Identity() const { return soldier_->Identity; }
    bool IsOpponent() const;  // whether he fights against the player
    int Health() const { return soldier_->Health(); }
    int MaxHealth() const { return soldier_->MaxHealth(); }
    float HealthShare() const;
    bool IsAlive() const { return soldier_->IsAlive(); }
    Position PositionOnGrid() const { return soldier_->CurrentPosition; }
    void SetPositionOnGrid(Position position) { soldier_->CurrentPosition = position; }
    /// Finds and reserves the soldier's best place on the cell, beside fallen soldiers. Call SetPositionOnGrid when he
    /// has arrived.
    glm::vec3 ReservePlace(Position cell);
    glm::vec3 HomePosition() const;  // the place of the last ReservePlace
    glm::vec3 ReturnToStart();       // gives the soldier his initial cell again; returns its place
    /// Steps aside if the soldier stands on a fallen one, or exactly in front of or behind another one. Otherwise turns
    /// him to the nearest enemy, unless he has one in front of him
    void FaceNearestEnemy();
    Position InitialPositionOnGrid() const { return soldier_->InitialPosition; }
    glm::vec3 Chest() const;
    float Size() const;  // 1 for usual soldiers, more for giants

    void ApplyDamage(int amount) { soldier_->SetHealth(soldier_->Health() - amount); }
    void Heal(int amount) { soldier_->SetHealth(soldier_->Health() + amount); }
    void AddMaxHealth(int delta) { soldier_->AddMaxHealth(delta); }
    void ChangeWeapon(WeaponName weapon) override;  // also changes the BattleSoldier's weapon

    void PlayHitReaction(const WeaponAttackInfo& attack, bool isCritical);
    Routine BeThrownTo(Position cell);
    bool IsInTheAir() const { return flights_ > 0; }
    void Die(std::string_view manner = "dead");
    void SufferFromFatalAttack(WeaponName weapon);  // the death depends on the weapon
    /// Plays the hit, if the weapon has an animation for it, then the death. `effect`: the effect that killed the
    /// soldier, if the weapon did not.
    Routine SufferingDeath(WeaponAttackInfo attack, DamageEffectName effect, bool isCritical);
    /// Where the soldier lies, or will lie at the end of his fall: the position of his feet, with his head behind them.
    Transform RestingPlace() const { return restingPlace_.value_or(Object().World()); }
    void Celebrate();
    void ShowHealthBar(HealthBar::Time time) {
        if (bar_) bar_->Show(time);
    }
    void HideHealthBar() {
        if (bar_) bar_->Hide();
    }
    void ReleaseSoul();  // stops listening to the BattleSoldier, who may be reanimated with a new view

protected:
    void BodyChanged() override;

private:
    bool StepAside();
    void TurnInTheAir(glm::vec3 landing);
    void Fall(std::string_view manner, float delay, float seconds);
    void Collapse(std::string_view manner);
    void ShowHealthChange(int delta);
    Kind TouchedKind() const override { return Kind::Soldier; }
    void OnTouched() override { Touched.Raise(Identity()); }
    void OnTapped() override;

    std::shared_ptr<BattleSoldier> soldier_;
    Handle<HealthBar> bar_;
    std::optional<glm::vec3> home_;  // place of the last ReservePlace; none: the middle of the initial cell
    std::optional<Transform> restingPlace_;
    int flights_ = 0;  // a count, because the soldier may be thrown again before he has landed
    Connection soldierEvents_;
};

}  // namespace kestrova::battle

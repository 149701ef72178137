#pragma once

#include "battle/soldiers/animated_soldier.h"
#include "battle/soldiers/battle_marks.h"
#include "battle/soldiers/soldier_effects.h"
#include "battle/squads/battle_soldier.h"
#include "engine/ui/pointer.h"

namespace kestrova::battle {

/// A soldier on the battlefield.
class BattleSoldierView : public AnimatedSoldier, public PointerEvents {
    COMPONENT(BattleSoldierView, AnimatedSoldier)
    SoldierEffects Effects{*this};
    Event<SoldierIdentity> Tapped;
    bool IsIngameInteractionEnabled = false;  // a tap shows how healthy he is

    void Initialize(std::shared_ptr<BattleSoldier> soldier);

    const SoldierIdentity& Identity() const { return soldier_->Identity; }
    int Health() const { return soldier_->Health(); }
    int MaxHealth() const { return soldier_->MaxHealth(); }
    float HealthShare() const;
    bool IsAlive() const { return soldier_->IsAlive(); }
    Position PositionOnGrid() const { return soldier_->CurrentPosition; }
    void SetPositionOnGrid(Position position) { soldier_->CurrentPosition = position; }
    /// Where he will stand best on the cell, beside those who lie there. Others leave the place to him from now on; the
    /// cell is his when he has arrived.
    glm::vec3 ReservePlace(Position cell);
    glm::vec3 Home() const;     // that place
    glm::vec3 ReturnToStart();  // his first cell is his again
    void KeepWatch();           // off the fallen, and turned to the nearest foe if he looks past all of them
    Position InitialPositionOnGrid() const { return soldier_->InitialPosition; }
    glm::vec3 Chest() const;
    float Size() const;  // giants are taller than 1

    void ApplyDamage(int amount) { soldier_->SetHealth(soldier_->Health() - amount); }
    void Heal(int amount) { soldier_->SetHealth(soldier_->Health() + amount); }
    void AddMaxHealth(int delta) { soldier_->AddMaxHealth(delta); }
    void ChangeWeapon(WeaponName weapon) override;  // the soldier's, too

    void SufferFrom(const WeaponAttackInfo& attack, bool isCritical);
    Routine BeThrownTo(Position cell);
    bool IsInTheAir() const { return flights_ > 0; }
    void Die(std::string_view manner = "dead");
    void SufferFromFatalAttack(WeaponName weapon);  // some have a way of their own to end it
    /// He suffers first where the weapon asks for it, then falls as it lets him. `effect`: what killed him instead.
    Routine SufferingDeath(WeaponAttackInfo attack, DamageEffectName effect, bool isCritical);
    /// Where he lies, or will lie when he has fallen: with his feet here and his head behind them.
    Transform RestingPlace() const { return restingPlace_.value_or(Object().World()); }
    void Celebrate();
    void ShowHealthBar(HealthBar::Time time) {
        if (bar_) bar_->Show(time);
    }
    void HideHealthBar() {
        if (bar_) bar_->Hide();
    }
    void ReleaseSoul();  // the body stays; the soldier it belonged to may live again

    void Clicked(Pointer& pointer) override;

protected:
    void BodyChanged() override;

private:
    bool StepsAside();
    void TurnInTheAir(glm::vec3 landing);
    void Fall(std::string_view manner, float delay, float seconds);
    void ShowHealthChange(int delta);
    void BeTapped();

    std::shared_ptr<BattleSoldier> soldier_;
    Handle<HealthBar> bar_;
    std::optional<glm::vec3> home_;  // none: the middle of his first cell
    std::optional<Transform> restingPlace_;
    int flights_ = 0;  // a burst may throw him again before he has landed
    Connection soul_;
};

}  // namespace kestrova::battle

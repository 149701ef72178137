#include "battle/squads/battle_soldier.h"

#include "configuration/game_config_provider.h"
#include "networking/mapping/entities_dto_mapper.h"

namespace kestrova::battle {

model::AbstractSoldierData BattleSoldier::Looks() const {
    model::AbstractSoldierData looks;
    looks.Id = Identity.Id;
    looks.FullName = info_->FullName;
    looks.Class = Class;
    looks.Genome = Genome;
    looks.Grade = Grade;
    looks.SkillSlots = networking::ToSlots(info_->Skills);
    return looks;
}

void BattleSoldier::Update(const Ref<SoldierInfo>& info, FullHealth fullHealth) {
    info_ = info;
    Identity = info->Identity;
    Class = info->Class;
    Grade = info->Grade;
    Genome = info->Genome;
    InitialPosition = CurrentPosition = info->StartPosition.value_or(Position{});
    TargetVictim = info->DefaultTarget;
    IsFriendSoldier = info->IsFriendSoldier();
    Money = info->MoneyBonus;
    SkillPoints = info->SkillPointsBonus;
    Skills = info->SkillRewards;

    const bool isBornAgain = fullHealth == FullHealth::FromHealthPoints;
    maxHealth_ = isBornAgain ? GameConfigProvider().GetMaxHealth(info->HealthPoints) : info->MaxHealth;
    SetHealth(isBornAgain ? maxHealth_ : info->Health);
    // Without WeaponChanged: a dead soldier needs no animation.
    if (!IsAlive()) currentWeapon_ = info->StartWeapon;
    else if (currentWeapon_ != info->StartWeapon) SetWeapon(info->StartWeapon);
    Updated.Raise();
}

void BattleSoldier::SetHealth(int health) {
    // Not std::clamp: in a damaged answer, the maximum may be negative.
    const int before = std::exchange(health_, std::max(std::min(health, maxHealth_), 0));
    HealthChanged.Raise(health - before);
    if (before > 0 && health_ == 0) Killed.Raise(*this);
}

void BattleSoldier::SetWeapon(WeaponName weapon) {
    currentWeapon_ = weapon;
    WeaponChanged.Raise();
}

void BattleSoldier::AddMaxHealth(int delta) {
    health_ += delta;
    maxHealth_ += delta;
    HealthChanged.Raise(0);
}

void BattleSoldier::Heal() {
    SetHealth(maxHealth_);
    info_->Health = health_;
}

void BattleSoldier::Reanimate() {
    if (currentWeapon_ != info_->StartWeapon) SetWeapon(info_->StartWeapon);
    Heal();
}

}  // namespace kestrova::battle

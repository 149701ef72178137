#pragma once

#include "foundation/battle/battle_info.h"
#include "foundation/event.h"
#include "records/army_data.h"

namespace kestrova::battle {

/// A soldier as the battle that is shown has left him. His view and the screens follow his events.
class BattleSoldier {
public:
    enum class FullHealth { AsRecorded, FromHealthPoints };  // past battles only tell how healthy he was born

    BattleSoldier(const Ref<SoldierInfo>& info, FullHealth fullHealth) { Update(info, fullHealth); }
    BattleSoldier(const BattleSoldier&) = delete;

    Event<int> HealthChanged;  // what was asked for, also beyond 0 and the maximum
    Event<BattleSoldier&> Killed;
    Event<> WeaponChanged;
    Event<> Updated;

    SoldierIdentity Identity;
    SoldierClass Class{};
    SoldierGrade Grade{};
    kestrova::Genome Genome;
    Position InitialPosition, CurrentPosition;
    std::optional<SoldierIdentity> TargetVictim;  // whom the player wants him to attack
    bool IsFriendSoldier = false;
    // What his death brings.
    kestrova::Money Money;
    int SkillPoints = 0;
    std::vector<SkillData> Skills;

    int Health() const { return health_; }
    int MaxHealth() const { return maxHealth_; }
    bool IsAlive() const { return health_ > 0; }
    bool IsWounded() const { return health_ != maxHealth_; }
    WeaponName CurrentWeapon() const { return currentWeapon_; }
    const SoldierInfo& Info() const { return *info_; }
    model::AbstractSoldierData Looks() const;

    void Update(const Ref<SoldierInfo>& info, FullHealth fullHealth);
    void SetHealth(int health);
    void SetWeapon(WeaponName weapon);
    void AddMaxHealth(int delta);
    void Heal();  // fully, and in the record as well
    void Reanimate();

private:
    Ref<SoldierInfo> info_;
    int health_ = 0, maxHealth_ = 0;
    WeaponName currentWeapon_ = WeaponName::None;
};

}  // namespace kestrova::battle

#pragma once

#include "foundation/battle/battle_info.h"
#include "foundation/event.h"
#include "records/army_data.h"

namespace kestrova::battle {

/// The present state of a soldier during the playback of a battle. BattleSoldierView and the screens listen to his
/// events.
class BattleSoldier {
public:
    /// Records of past battles have no maximum health: it is calculated from HealthPoints.
    enum class FullHealth { AsRecorded, FromHealthPoints };

    BattleSoldier(const Ref<SoldierInfo>& info, FullHealth fullHealth) { Update(info, fullHealth); }
    BattleSoldier(const BattleSoldier&) = delete;

    Event<int> HealthChanged;  // with the requested change, which may exceed the actual change
    Event<BattleSoldier&> Killed;
    Event<> WeaponChanged;
    Event<> Updated;

    SoldierIdentity Identity;
    SoldierClass Class{};
    SoldierGrade Grade{};
    kestrova::Genome Genome;
    Position InitialPosition, CurrentPosition;
    std::optional<SoldierIdentity> TargetVictim;  // the enemy whom he shall attack first
    bool IsFriendSoldier = false;
    // The reward for killing the soldier.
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
    void Heal();  // restores full health, also in `info_`
    void Reanimate();

private:
    Ref<SoldierInfo> info_;
    int health_ = 0, maxHealth_ = 0;
    WeaponName currentWeapon_ = noWeapon;
};

}  // namespace kestrova::battle

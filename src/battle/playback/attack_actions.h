#pragma once

#include "battle/field/battle_grid.h"
#include "battle/playback/battle_action.h"

namespace kestrova::battle {

/// The living soldier with this id. Throws ArgumentNullError if there is none.
Handle<BattleSoldierView> FindActor(const BattleGrid& grid, const std::optional<SoldierIdentity>& id);

struct AttackParties {
    BattleGrid& Grid;
    Handle<BattleSoldierView> Actor, Victim;
};

bool IsFatal(const DamageLog& damage);  // whether one of the hits is a fatal attack

/// A soldier runs to a cell. Successive moves of one soldier are combined to one run.
class MoveAction : public BattleAction {
public:
    MoveAction(BattleGrid& grid, kestrova::ActionName name, Handle<BattleSoldierView> actor, Position target)
        : BattleAction(name), grid_(grid), actor_(std::move(actor)), cells_{target} {}

    bool CanCombineWithAction(const BattleAction& other) const override;
    void CombineWithAction(BattleAction& other) override;
    Routine Execute() override;

private:
    BattleGrid& grid_;
    Handle<BattleSoldierView> actor_;
    std::vector<Position> cells_;
};

/// A soldier runs to his victim, strikes and returns. Successive attacks on the same victim are combined.
class MeleeAttackAction : public BattleAction {
public:
    struct Cells {
        Position Actor, Victim;
    };
    MeleeAttackAction(kestrova::ActionName name, const AttackParties& parties, const DamageLog& damage,
                      const WeaponAttackInfo& attack, const Cells& cells)
        : BattleAction(name), parties_(parties), blows_{damage}, attack_(attack), cells_(cells) {}

    bool CanCombineWithAction(const BattleAction& other) const override;
    void CombineWithAction(BattleAction& other) override;
    Routine Execute() override;

private:
    Routine RunUp();
    Routine AppearBehindVictim();

    AttackParties parties_;
    std::vector<DamageLog> blows_;
    WeaponAttackInfo attack_;
    Cells cells_;
};

/// A soldier takes a grenade, throws it and takes his weapon again. Successive throws are combined.
class GrenadeAttackAction : public BattleAction {
public:
    GrenadeAttackAction(const AttackParties& parties, const DamageLog& damage,
                        const WeaponAttackInfo& grenade, WeaponName weaponInHand)
        : BattleAction(ActionName::GrenadeAttack),
          actor_(parties.Actor),
          throws_{{parties, damage, grenade}},
          weaponInHand_(weaponInHand) {}

    bool CanCombineWithAction(const BattleAction& other) const override;
    void CombineWithAction(BattleAction& other) override;
    Routine Execute() override;

private:
    struct Throw {
        AttackParties Parties;
        DamageLog Damage;
        WeaponAttackInfo Grenade;
    };
    Handle<BattleSoldierView> actor_;
    std::vector<Throw> throws_;
    WeaponName weaponInHand_;
};

/// Turns the attacker to his victim before the attack, so that the player sees who attacks next.
void TakeAim(const AttackParties& parties, const DamageLog& damage);

enum class Blow { Ordinary, Fatal };  // Fatal: some weapons have a special animation for it

// Don't start these routines on a soldier: they would end when his object is deactivated.
Routine StrikeBlow(AttackParties parties, DamageLog damage, WeaponAttackInfo attack,
                   Blow kind = Blow::Ordinary);
Routine AttackFromDistance(AttackParties parties, DamageLog damage, WeaponAttackInfo attack);
Routine AttackWithHook(AttackParties parties, DamageLog damage);
Routine StrikeFromTheAir(AttackParties parties, DamageLog damage);
Routine TakeWeapon(Handle<BattleSoldierView> actor, WeaponName weapon);
/// The soldier vanishes, appears at `place` on the cell and looks at `lookTarget`.
Routine Teleport(Handle<BattleSoldierView> actor, Position cell, glm::vec3 place, glm::vec3 lookTarget,
                 EffectType effect);

}  // namespace kestrova::battle

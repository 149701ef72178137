#pragma once

#include "local_server/battle/fighter.h"

#include <deque>
#include <functional>

namespace kestrova::local_server {

/// An effect of a hit besides its damage. `Amount` is the damage that is returned to the attacker or, for
/// AttackerIsSadist, the health that he gains.
struct HitEffect {
    DamageEffectName Name;
    int Rounds = 1;
    int Amount = 0;
};

struct Hit {
    Fighter* Victim;
    int Amount;
    bool IsCritical = false;
    std::vector<HitEffect> Effects;
    std::optional<Position> ThrowTo;
};

/// Simulates one shot. Returns its hits, first the hit on the target; empty if the shot misses.
using Shoot = std::function<std::vector<Hit>()>;

/// Writes the log of a wave, and tracks the fighters' health, cells, weapons and effects as the client does when it
/// plays the log back. Throws InvalidOperationError for an action that the client could not play.
class BattleWriter {
public:
    explicit BattleWriter(const BattleInfo& info);

    std::deque<Fighter> Fighters;  // all soldiers who are alive at the start of the wave
    std::vector<ActionLog> Log;

    bool IsFree(Position cell) const;
    bool HasLost(Camp camp) const;

    void StartRound();
    void WriteVictory();

    void Move(Fighter& fighter, Position to, ActionName how = ActionName::Move);
    void Jump(Fighter& fighter, Position to, Position lookAt, ActionName how = ActionName::Teleportation);
    void ChangeWeapon(Fighter& fighter, WeaponName weapon, ActionName how = ActionName::WeaponChange);
    void Reload(Fighter& fighter);

    /// An attack with up to `shots` shots. It ends early if the target or the attacker dies. `weapon` is the weapon or
    /// grenade.
    void Strike(ActionName how, Fighter& fighter, Fighter& target, WeaponName weapon, int shots,
                const Shoot& shoot);
    /// Damage by a lasting effect. `how` is Burning, Poison, Bleeding or PoisonCloudEffect.
    void TakeEffectDamage(ActionName how, Fighter& fighter, int amount);
    /// Heals the fighter, at most to his full health. `how` is Regeneration or HolyFire.
    void Heal(Fighter& fighter, int amount, ActionName how = ActionName::Regeneration);
    /// Throws InvalidOperationError if the fighter doesn't have the effect or CanEnd returns false.
    void EndEffect(Fighter& fighter, DamageEffectName effect);
    static bool CanEnd(DamageEffectName effect);

    void Provoke(Fighter& fighter);
    void EndProvocation(Fighter& fighter);
    void AddBonus(Fighter& fighter, BaseParameter parameter, int amount);
    void AddAllyBonus(BaseParameter parameter, const std::vector<std::pair<Fighter*, int>>& amounts);
    void GainMoney(Fighter& fighter, Money money);
    void GainExperience(Fighter& fighter, int experience);

    void SpreadCloud(const std::string& id, const CellRect& area);
    void RemoveCloud(const std::string& id, const CellRect& area);

private:
    using Parameters = Dictionary<LogKey, Value>;
    void Write(ActionName name, const Fighter* actor, Parameters parameters);
    DamageLogItem Damage(Fighter& attacker, Fighter& target, const Hit& hit, bool canBeFatal);
    void AddEffect(DamageLogItem& item, Fighter& attacker, Fighter& victim, const HitEffect& effect);
    static void Change(Fighter& fighter, BaseParameter parameter, int amount);

    std::vector<std::string> clouds_;
};

}  // namespace kestrova::local_server

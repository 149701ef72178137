#pragma once

#include "local_server/battle/fighter.h"

#include <deque>
#include <functional>

namespace kestrova::local_server {

/// What a hit does besides the damage. Amount is what comes back to the attacker: damage, or health of a sadist.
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

/// What one shot hits, the one it was aimed at first; nobody: it misses.
using Shoot = std::function<std::vector<Hit>()>;

/// Writes the log of a wave entry by entry and keeps the same books as the game that plays it. What could not be
/// played is an InvalidOperationError.
class BattleWriter {
public:
    explicit BattleWriter(const BattleInfo& info);

    std::deque<Fighter> Fighters;  // those who live when the wave begins
    std::vector<ActionLog> Log;

    bool IsFree(Position cell) const;
    bool HasLost(Camp camp) const;

    void StartRound();
    void Victory();

    void Move(Fighter& fighter, Position to, ActionName how = ActionName::Move);
    void Jump(Fighter& fighter, Position to, Position lookAt, ActionName how = ActionName::Teleportation);
    void Take(Fighter& fighter, WeaponName weapon, ActionName how = ActionName::WeaponChange);
    void Reload(Fighter& fighter);

    /// Up to so many shots; the victim's or the attacker's death ends them. `weapon` is what is thrown or used.
    void Strike(ActionName how, Fighter& fighter, Fighter& target, WeaponName weapon, int shots,
                const Shoot& shoot);
    /// Burning, Poison, Bleeding or PoisonCloudEffect.
    void Suffer(ActionName how, Fighter& fighter, int amount);
    /// Regeneration or HolyFire; no more than he lacks.
    void Heal(Fighter& fighter, int amount, ActionName how = ActionName::Regeneration);
    /// Takes a lasting effect away.
    void End(Fighter& fighter, DamageEffectName effect);
    static bool CanEnd(DamageEffectName effect);

    void Provoke(Fighter& fighter);
    void EndProvocation(Fighter& fighter);
    void Bonus(Fighter& fighter, BaseParameter parameter, int amount);
    void AllyBonus(BaseParameter parameter, const std::vector<std::pair<Fighter*, int>>& amounts);
    void Earn(Fighter& fighter, Money money);
    void Learn(Fighter& fighter, int experience);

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

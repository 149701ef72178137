#pragma once

#include "local_server/battle/battle_writer.h"
#include "local_server/battle/cards.h"

namespace kestrova::local_server {

/// A fighter with his cards, and what the simulation remembers about him.
struct Combatant {
    Fighter& Body;
    local_server::Cards Cards;
    int AttacksSinceReload = 0;
    bool HasRun = false;               // whether he moved in his last turn
    std::vector<SkillName> Used = {};  // abilities that work only once in a wave and were used
    Fighter* LitBy = nullptr;          // the attacker who has set him on HolyFire
    int RoomForExperience = 0;         // experience that he can still gain and keep after the battle

    bool IsAlive() const { return Body.IsAlive(); }
    const WeaponCard& Weapon() const { return Cards.Find(Body.Weapon); }
    bool UseOnce(SkillName ability);
};

struct Cloud {
    std::string Id;
    CellRect Area;
    int Percent;  // damage in each round, as a percentage of the full health
    int Rounds;
};

/// Simulates a wave, round by round. In each round the living soldiers act, the fastest first: lasting effects hurt or
/// heal the soldier, he uses abilities, approaches his target and attacks.
class Fight {
public:
    Fight(const BattleInfo& info, const GameConfigProvider& rules, std::uint32_t seed);
    Camp Run();  // returns the winner

    BattleWriter Writer;
    std::deque<Combatant> Combatants;
    std::vector<Cloud> Clouds;
    Random Dice;
    int Round = 0;

    bool Happens(int percent) { return percent > 0 && Dice.CheckChanceInPercents(percent); }
    std::vector<Combatant*> Living(Camp camp);
    Combatant* ChooseTarget(const Combatant& soldier);
    std::optional<Position> FreeCellBeside(Position cell);

    void Attack(Combatant& soldier, Combatant& target, ActionName how = ActionName::WeaponAttack);
    /// An attack with a weapon or grenade. Chance decides for each shot whether it hits, and how hard.
    void Strike(Combatant& soldier, Combatant& target, ActionName how, const WeaponCard& card, int shots);

private:
    void Begin();
    void StrikeFromAir(const BattleInfo& info);
    void EarnMoney(Camp winner);
    void TakeTurn(Combatant& soldier);
    void Act(Combatant& soldier);
    void Approach(Combatant& soldier, Combatant& target);
    void TakeBestWeapon(Combatant& soldier, int distance);
    void StrikeBack(Combatant& victim, Combatant& attacker);
    Combatant* FindRicochet(const Combatant& soldier, const Combatant& target, const WeaponCard& card);
    std::vector<Hit> SimulateShot(Combatant& soldier, Combatant& target, const WeaponCard& card);
    double ChanceToHit(const Combatant& soldier, const Combatant& target, const WeaponCard& card) const;
    int RollDamage(Combatant& soldier, Combatant& target, const WeaponCard& card, bool isCritical);

    const BattleInfo& info_;
    bool isAnswering_ = false;
};

// Lasting effects are in effects.cpp, abilities in abilities.cpp.
void ApplyEffects(Fight& fight, Combatant& soldier);  // at the start of the soldier's turn
void EndEffects(Fight& fight, Combatant& soldier);    // at the end of the soldier's turn
bool CanAct(const Combatant& soldier);
bool ResistsEffect(Fight& fight, const Combatant& victim, configuration::SkillImprovementName protection);
void AddHitEffects(Fight& fight, Combatant& attacker, Combatant& victim, const WeaponCard& card, Hit& hit);
void GiveBonuses(Fight& fight, Combatant& soldier);
void GiveAllyBonuses(Fight& fight, const Combatant& soldier);
/// The gas grenade that a soldier with an AssaultRifleF2000 sometimes fires instead of a burst of `shots`. Empty if he
/// fires the burst.
std::optional<WeaponCard> LoadGas(Fight& fight, const Combatant& soldier, const Combatant& target, int shots);
void UseAbilities(Fight& fight, Combatant& soldier, Combatant& target);  // before the soldier attacks
bool TryToTeleportAway(Fight& fight, Combatant& victim);
void ApplyClouds(Fight& fight);

}  // namespace kestrova::local_server

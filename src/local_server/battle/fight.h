#pragma once

#include "local_server/battle/battle_writer.h"
#include "local_server/battle/cards.h"

namespace kestrova::local_server {

/// A fighter with his cards and his plans.
struct Combatant {
    Fighter& Body;
    local_server::Cards Cards;
    int AttacksSinceReload = 0;
    bool HasRun = false;               // in his last turn
    std::vector<SkillName> Used = {};  // what works once in a wave
    Fighter* LitBy = nullptr;          // who set him on holy fire

    bool IsAlive() const { return Body.IsAlive(); }
    const WeaponCard& Weapon() const { return Cards.Find(Body.Weapon); }
    bool UseOnce(SkillName ability);
};

struct Cloud {
    std::string Id;
    CellRect Area;
    int Percent;  // of the health, each round
    int Rounds;
};

/// One wave, fought round by round. Each round the living act by their speed: what lasts on them takes effect, they use
/// their abilities, go closer and attack.
class Fight {
public:
    Fight(const BattleInfo& info, const GameConfigProvider& rules, std::uint32_t seed);
    Camp Run();  // who wins

    BattleWriter Writer;
    std::deque<Combatant> Combatants;
    std::vector<Cloud> Clouds;
    Random Dice;
    int Round = 0;

    bool Happens(int percent) { return percent > 0 && Dice.CheckChanceInPercents(percent); }
    std::vector<Combatant*> Living(Camp camp);
    Combatant& Find(const Fighter& body);
    Combatant* ChooseTarget(const Combatant& soldier);
    std::optional<Position> FreeCellBeside(Position cell);

    void Attack(Combatant& soldier, Combatant& target, ActionName how = ActionName::WeaponAttack);
    /// What one attack, grenade or strike does with this card: draws each shot anew.
    void Strike(Combatant& soldier, Combatant& target, ActionName how, const WeaponCard& card, int shots);

private:
    void Begin();
    void StrikeFromAir(const BattleInfo& info);
    void EarnMoney(Camp winner);
    void TakeTurn(Combatant& soldier);
    void Act(Combatant& soldier);
    void Approach(Combatant& soldier, Combatant& target);
    void TakeBestWeapon(Combatant& soldier, int distance);
    void AnswerAttack(Combatant& victim, Combatant& attacker);
    Combatant* FindRicochet(const Combatant& soldier, const Combatant& target, const WeaponCard& card);
    std::vector<Hit> DrawShot(Combatant& soldier, Combatant& target, const WeaponCard& card);
    double ChanceToHit(const Combatant& soldier, const Combatant& target, const WeaponCard& card) const;
    int DrawDamage(Combatant& soldier, Combatant& target, const WeaponCard& card, bool isCritical);

    const BattleInfo& info_;
    bool isAnswering_ = false;
};

// What lasts, and what happens once in a while; effects.cpp and abilities.cpp hold their tables.
void ApplyEffects(Fight& fight, Combatant& soldier);  // at the start of his turn
void EndEffects(Fight& fight, Combatant& soldier);    // at its end
bool CanAct(const Combatant& soldier);
bool Withstands(Fight& fight, const Combatant& victim, configuration::SkillImprovementName protection);
void AddHitEffects(Fight& fight, Combatant& attacker, Combatant& victim, const WeaponCard& card, Hit& hit);
void GiveBonuses(Fight& fight, Combatant& soldier);
void GiveAllyBonuses(Fight& fight, const Combatant& soldier);
/// What a Bullpup fires in place of a burst of so many shots, now and then: a grenade of gas.
std::optional<WeaponCard> LoadGas(Fight& fight, const Combatant& soldier, const Combatant& target, int shots);
void UseAbilities(Fight& fight, Combatant& soldier, Combatant& target);  // besides his attack
bool AvoidsAttack(Fight& fight, Combatant& victim);
void MoveClouds(Fight& fight);

}  // namespace kestrova::local_server

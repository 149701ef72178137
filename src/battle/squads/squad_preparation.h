#pragma once

#include "battle/squads/battle_squad.h"
#include "records/battle_data.h"
#include "networking/components/mission_component.h"

namespace kestrova::battle {

/// What the player orders between two waves: whom to heal, whom to attack, where rockets fall. Each order counts here at
/// once and is told to the server.
class SquadPreparation {
public:
    SquadPreparation(BattleSquad& squad, networking::IBattlePreparationComponent& server)
        : squad_(squad), server_(server) {}

    bool CanHeal() const { return squad_.Consumable(BattleConsumableName::Healing).CanConsume(); }
    bool CanReanimate() const;  // a full squad has no place for him
    bool CanStrike() const;     // also to choose another target
    BattleSquad::Soldiers WoundedSoldiers() const;
    BattleSquad::Soldiers DeadSoldiers() const;
    model::AttackerVictimPairs AttackerVictimPairs() const;

    // Soldiers of others are ArgumentErrors.
    void SetTarget(SoldierIdentity attacker, SoldierIdentity victim);
    void RemoveTarget(SoldierIdentity attacker);
    void HealSoldier(SoldierIdentity id);
    void ReanimateSoldier(SoldierIdentity id);
    void SetAirStrike(SoldierIdentity target);
    void RemoveAirStrike();
    void Refill(BattleConsumableName name);  // its price is paid elsewhere

private:
    BattleSoldier& GetBattleSoldier(SoldierIdentity id) const;

    BattleSquad& squad_;
    networking::IBattlePreparationComponent& server_;
};

}  // namespace kestrova::battle

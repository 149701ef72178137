#pragma once

#include "battle/squads/battle_squad.h"
#include "foundation/timers/scheduler.h"
#include "model/pending.h"
#include "records/battle_data.h"
#include "networking/components/mission_component.h"

namespace kestrova::battle {

/// What the player orders between two waves: whom to heal, whom to attack, where rockets fall, and until when. Each
/// order counts here at once and is told to the server.
class SquadPreparation : public IHasRunnables {
public:
    SquadPreparation(BattleSquad& squad, networking::IBattlePreparationComponent& server)
        : squad_(squad), server_(server) {}
    SquadPreparation(const SquadPreparation&) = delete;

    Event<> PreparationTimeElapsed;
    Event<> Updated;  // the server has told anew what is to be prepared

    // How often it was used in this battle.
    int HealUsageCount = 0, ReanimationUsageCount = 0, AirStrikeUsageCount = 0;
    bool IsOrdersModeUsed = false;

    /// Of the server. The player's own time ends a little earlier, so that his orders arrive.
    void SetTimer(const Ref<QuickTimer>& timer);
    void ResetTimer();                                              // nobody waits any more
    std::shared_ptr<const ITimer> Timer() const { return timer_; }  // none: he has all the time that he wants
    Runnables GetRunnables() const override;

    bool CanHeal() const { return squad_.Consumable(BattleConsumableName::Healing).CanConsume(); }
    bool CanReanimate() const;  // a full squad has no place for him
    bool CanStrike() const;     // also to choose another target
    BattleSquad::Soldiers WoundedSoldiers() const;
    BattleSquad::Soldiers DeadSoldiers() const;
    model::AttackerVictimPairs AttackerVictimPairs() const;

    // Soldiers of others are ArgumentErrors.
    void SetTarget(SoldierIdentity attacker, SoldierIdentity victim);
    void RemoveTarget(SoldierIdentity attacker);
    // False: too much waits already, and nothing changes.
    bool HealSoldier(SoldierIdentity id);
    bool ReanimateSoldier(SoldierIdentity id);
    bool SetAirStrike(SoldierIdentity target);
    bool RemoveAirStrike();
    model::Pending Refill(BattleConsumableName name);  // its price is paid elsewhere
    /// The server has given it already, for a video.
    void AddOneBattleConsumable(BattleConsumableName name) { squad_.AddOneConsumable(name); }

private:
    BattleSoldier& GetBattleSoldier(SoldierIdentity id) const;

    BattleSquad& squad_;
    networking::IBattlePreparationComponent& server_;
    std::shared_ptr<CountdownTimer> timer_;
    Connection elapsed_;
};

}  // namespace kestrova::battle

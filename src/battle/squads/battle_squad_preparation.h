#pragma once

#include "battle/squads/battle_squad.h"
#include "foundation/timers/scheduler.h"
#include "model/pending.h"
#include "records/battle_data.h"
#include "networking/components/mission_component.h"

namespace kestrova::battle {

/// The player's orders before a wave: targets, healings, reanimations and air strikes, with the countdown. Healings,
/// reanimations and air strikes change the squad at once and are sent to the server.
class BattleSquadPreparation : public IHasRunnables {
public:
    BattleSquadPreparation(BattleSquad& squad, networking::IBattlePreparationComponent& server)
        : squad_(squad), server_(server) {}
    BattleSquadPreparation(const BattleSquadPreparation&) = delete;

    Event<> PreparationTimeElapsed;
    Event<> Updated;  // the preparation has restarted with a new state from the server

    // For analytics: how often each was used in this battle.
    int HealUsageCount = 0, ReanimationUsageCount = 0, AirStrikeUsageCount = 0;
    bool IsOrdersModeUsed = false;

    /// Starts the countdown. It ends 5 seconds before the server's `timer`, so that the orders arrive in time.
    void SetTimer(const Ref<QuickTimer>& timer);
    void ResetTimer();                                              // stops the countdown
    std::shared_ptr<const ITimer> Timer() const { return timer_; }  // null if the time is not limited
    Runnables GetRunnables() const override;

    bool CanHeal() const { return squad_.Consumable(BattleConsumableName::Healing).CanConsume(); }
    bool CanReanimate() const;  // false if the squad is full
    bool CanStrike() const;     // also true if only the target can be changed
    BattleSquad::Soldiers PlayerWoundedSoldiers() const;
    BattleSquad::Soldiers PlayerDeadSoldiers() const;
    model::AttackerVictimPairs AttackerVictimPairs() const;

    // Throw ArgumentError if the attacker is not in the player's squad.
    void SetTarget(SoldierIdentity attacker, SoldierIdentity victim);
    void RemoveTarget(SoldierIdentity attacker);
    // Return false and change nothing if the request queue is full.
    bool HealSoldier(SoldierIdentity id);
    bool ReanimateSoldier(SoldierIdentity id);
    bool SetAirStrike(SoldierIdentity target);
    bool RemoveAirStrike();
    /// Refills the consumable, also on the server, but doesn't pay the price. Null if the request queue is full.
    model::Pending Refill(BattleConsumableName name);
    /// Adds a unit that the player got from the server for watching a video.
    void AddOneBattleConsumable(BattleConsumableName name) { squad_.AddOneConsumable(name); }

private:
    BattleSoldier& GetBattleSoldier(SoldierIdentity id) const;

    BattleSquad& squad_;
    networking::IBattlePreparationComponent& server_;
    std::shared_ptr<CountdownTimer> timer_;
    Connection elapsed_;
};

}  // namespace kestrova::battle

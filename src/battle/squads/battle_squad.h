#pragma once

#include "battle/squads/battle_soldier.h"

namespace kestrova::battle {

/// A consumable for the preparation between waves: how many units the squad has, and the price of a refill.
struct BattlePreparationConsumableAction {
    BattleConsumableAction Stock;
    Money RefillPrice;
    int AvailableAdWatches = 0;  // units that the player can still get by watching adverts

    bool CanConsume() const { return Stock.CanConsume(); }
    bool CanRefill() const { return Stock.CanRefill() && Stock.MaxCount > 0; }
    bool CanUseByWatchingAdvertisement() const {
        return !CanConsume() && !CanRefill() && AvailableAdWatches > 0;
    }
};

/// The present state of one side during the playback of a battle. The soldiers are sorted by row, the nearest to the
/// camera first.
class BattleSquad {
public:
    using Soldiers = std::vector<std::shared_ptr<BattleSoldier>>;

    BattleSquad(const SquadInfo& info, std::string name,
                BattleSoldier::FullHealth fullHealth = BattleSoldier::FullHealth::AsRecorded);
    BattleSquad(const BattleSquad&) = delete;

    Event<> HealthChanged;
    Event<BattleSoldier&> SoldierKilled;
    Event<> ConsumableValueChanged;

    const std::string Name;
    const kestrova::Camp Camp;

    const Soldiers& AllSoldiers() const { return soldiers_; }
    Soldiers AliveSoldiers() const;
    std::shared_ptr<BattleSoldier> FindSoldier(SoldierIdentity id) const;  // null if there is none
    bool IsDefeated() const { return AliveSoldiers().empty(); }
    int Health() const;
    int MaxHealth() const;

    /// Whether all soldiers of the record belong to this squad.
    bool CanUpdate(const SquadInfo& info) const;
    /// Takes over the state from the record, between waves. Soldiers who are missing in it leave the squad. Throws
    /// ArgumentError if the record has other soldiers.
    void Update(const SquadInfo& info);
    /// Replaces the soldier with the same initial cell.
    void AddSoldier(const std::shared_ptr<BattleSoldier>& soldier);

    // Consume and Refill throw InvalidOperationError if the consumable can't be used or refilled.
    const BattlePreparationConsumableAction& Consumable(BattleConsumableName name) const {
        return consumables_.at(name);
    }
    void Consume(BattleConsumableName name);
    void Refill(BattleConsumableName name);
    void AddOneConsumable(BattleConsumableName name);
    void SetAvailableAdWatches(const std::map<BattleConsumableName, int>& watches);

    const std::optional<SoldierIdentity>& AirStrikeTarget() const { return airStrikeTarget_; }
    /// Choosing a target uses up an air strike; changing it is free. An empty `target` cancels the strike and gives it
    /// back.
    void SetAirStrikeTarget(std::optional<SoldierIdentity> target);

private:
    void TakeConsumables(const SquadInfo& info);
    void Enlist(const std::shared_ptr<BattleSoldier>& soldier);

    Soldiers soldiers_;
    std::map<SoldierIdentity, Connection> connections_;
    std::map<BattleConsumableName, BattlePreparationConsumableAction> consumables_;
    std::optional<SoldierIdentity> airStrikeTarget_;
};

}  // namespace kestrova::battle

#pragma once

#include "battle/squads/battle_soldier.h"

namespace kestrova::battle {

/// What a squad may still use between the waves, and what more of it costs.
struct BattleConsumable {
    BattleConsumableAction Stock;
    Money RefillPrice;
    int AvailableAdWatches = 0;  // units that adverts may still bring

    bool CanConsume() const { return Stock.CanConsume(); }
    bool CanRefill() const { return Stock.CanRefill() && Stock.MaxCount > 0; }
    bool CanUseByWatchingAdvertisement() const {
        return !CanConsume() && !CanRefill() && AvailableAdWatches > 0;
    }
};

/// One side of a battle, as it stands while the battle is shown. Its soldiers are ordered as they stand, from the
/// viewer's side.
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
    std::shared_ptr<BattleSoldier> FindSoldier(SoldierIdentity id) const;  // none: null
    bool IsDefeated() const { return AliveSoldiers().empty(); }
    int Health() const;
    int MaxHealth() const;

    /// The record knows only soldiers of this squad.
    bool CanUpdate(const SquadInfo& info) const;
    /// Between waves. A record with others than these soldiers is an ArgumentError.
    void Update(const SquadInfo& info);
    void AddSoldier(const std::shared_ptr<BattleSoldier>& soldier);  // in place of whoever stood there

    // What cannot be used or refilled is an InvalidOperationError.
    const BattleConsumable& Consumable(BattleConsumableName name) const { return consumables_.at(name); }
    void Consume(BattleConsumableName name);
    void Refill(BattleConsumableName name);
    void AddOneConsumable(BattleConsumableName name);
    void SetAvailableAdWatches(const std::map<BattleConsumableName, int>& watches);

    const std::optional<SoldierIdentity>& AirStrikeTarget() const { return airStrikeTarget_; }
    /// The first target takes a strike, none gives it back.
    void SetAirStrikeTarget(std::optional<SoldierIdentity> target);

private:
    void TakeConsumables(const SquadInfo& info);
    void Enlist(const std::shared_ptr<BattleSoldier>& soldier);

    Soldiers soldiers_;
    std::map<SoldierIdentity, Connection> connections_;
    std::map<BattleConsumableName, BattleConsumable> consumables_;
    std::optional<SoldierIdentity> airStrikeTarget_;
};

}  // namespace kestrova::battle

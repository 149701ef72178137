#pragma once

#include "foundation/event.h"
#include "foundation/game/player_reward.h"
#include "foundation/game/price.h"
#include "model/pending.h"
#include "records/player_resources_event_args.h"

namespace kestrova::model {

/// The money, stars and experience in a reward.
PlayerResourcesEventArgs ResourcesOf(const PlayerReward& reward);

/// The player's balances of gold, cash, stars and experience. Nearly every answer of the server updates them.
class PlayerResources {
public:
    Event<const kestrova::Money&> MoneyUpdated;  // with the new balance
    Event<> SkillPointsUpdated;
    Event<> SoldierExperienceUpdated;

    kestrova::Money Money() const { return shown_.Money; }
    int SkillPoints() const { return shown_.SkillPoints; }
    int SoldierExperience() const { return shown_.SoldierExperience; }

    // Set the balances sent by the server. They raise the events only for balances that have changed.
    void SetMoney(kestrova::Money money);
    void SetResources(const PlayerResourcesEventArgs& totals);
    /// Adds `change`, which is negative for costs, to the shown balances before the request `order` is answered.
    void Add(const PlayerResourcesEventArgs& change, const Pending& order = {});
    /// Subtracts a prize from all balances that the server sends while `unseen` is true. These balances already contain
    /// the prize, but the player has not seen it yet.
    void HideUntilSeen(const PlayerResourcesEventArgs& prize, const Pending& unseen);

    /// For real money it returns the largest int, because the store checks whether the player can pay.
    int BalanceOf(PriceType type) const;
    bool CanCoverPrice(const Price& price) const;
    /// Subtracts the price from the shown balance before the request `order` is answered. Throws InvalidOperationError
    /// if the balance is too low.
    void PayPrice(const Price& price, const Pending& order = {});

private:
    void ShowMoney(kestrova::Money money);
    void Show(const PlayerResourcesEventArgs& all);

    PlayerResourcesEventArgs shown_;
    PendingChanges<PlayerResourcesEventArgs> pending_;
};

}  // namespace kestrova::model

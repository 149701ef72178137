#pragma once

#include "foundation/event.h"
#include "foundation/game/player_reward.h"
#include "foundation/game/price.h"
#include "model/pending.h"
#include "records/player_resources_event_args.h"

namespace kestrova::model {

/// The currencies of a reward, without cards, chests and the like.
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

    // Take balances from the server. Events are raised only for changed ones.
    void SetMoney(kestrova::Money money);
    void SetResources(const PlayerResourcesEventArgs& totals);
    /// Applies the cost or income of a request before its answer arrives.
    void Add(const PlayerResourcesEventArgs& change, const Pending& order = {});
    /// Subtracts a prize from the shown balances while `unseen` is true. The server's balances already contain it.
    void HideUntilSeen(const PlayerResourcesEventArgs& prize, const Pending& unseen);

    /// Unlimited for real money, which the store checks.
    int BalanceOf(PriceType type) const;
    bool CanCoverPrice(const Price& price) const;
    /// Subtracts the price of a request. Throws InvalidOperationError if the balance is too low.
    void PayPrice(const Price& price, const Pending& order = {});

private:
    void ShowMoney(kestrova::Money money);
    void Show(const PlayerResourcesEventArgs& all);

    PlayerResourcesEventArgs shown_;
    PendingChanges<PlayerResourcesEventArgs> pending_;
};

}  // namespace kestrova::model

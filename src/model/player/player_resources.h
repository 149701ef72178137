#pragma once

#include "foundation/event.h"
#include "foundation/game/player_reward.h"
#include "foundation/game/price.h"
#include "model/pending.h"
#include "records/player_resources_event_args.h"

namespace kestrova::model {

/// What of a reward he can spend.
PlayerResourcesEventArgs ResourcesOf(const PlayerReward& reward);

/// What the player can spend. The server counts it; nearly every answer brings the new balances.
class PlayerResources {
public:
    Event<const kestrova::Money&> MoneyUpdated;  // the new balance
    Event<> SkillPointsUpdated;
    Event<> SoldierExperienceUpdated;

    kestrova::Money Money() const { return shown_.Money; }
    int SkillPoints() const { return shown_.SkillPoints; }
    int SoldierExperience() const { return shown_.SoldierExperience; }

    // What the server has told. Each event tells only of what has changed.
    void SetMoney(kestrova::Money money);
    void SetResources(const PlayerResourcesEventArgs& totals);
    /// What an order costs or brings, before the server tells it.
    void Add(const PlayerResourcesEventArgs& change, const Pending& order = {});
    /// The server will tell it, but the player shall not see it yet.
    void Hide(const PlayerResourcesEventArgs& prize, const Pending& unseen);

    /// Real money is the store's business: it always suffices.
    int BalanceOf(PriceType type) const;
    bool CanCoverPrice(const Price& price) const;
    /// What an order costs. What is not covered is an InvalidOperationError.
    void PayPrice(const Price& price, const Pending& order = {});

private:
    void ShowMoney(kestrova::Money money);
    void Show(const PlayerResourcesEventArgs& all);

    PlayerResourcesEventArgs shown_;
    PendingChanges<PlayerResourcesEventArgs> pending_;
};

}  // namespace kestrova::model

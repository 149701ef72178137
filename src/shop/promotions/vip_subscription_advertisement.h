#pragma once

#include "foundation/event.h"

namespace kestrova::model {
class IBattleLauncher;
class Player;
}  // namespace kestrova::model

namespace kestrova::shop {

/// Decides when VIP is offered: after a victory over another player's army, once a day at most. The player must be able
/// to buy VIP, have no subscription, and have a high enough rating.
class VipSubscriptionAdvertisement {
public:
    VipSubscriptionAdvertisement(const model::Player& player,
                                 const std::vector<model::IBattleLauncher*>& battlesOfPlayers);

    bool IsNeedOfferVip() const;
    void UpdateLastOfferDate() const;

private:
    const model::Player& player_;
    bool isJustBattleWon_ = false;
    Connection battles_;
};

}  // namespace kestrova::shop

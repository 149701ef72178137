#pragma once

#include "foundation/event.h"

namespace kestrova::model {
class IBattleLauncher;
class Player;
}  // namespace kestrova::model

namespace kestrova::shop {

/// Knows when the player wants to hear of VIP: he has just beaten another army, and a day has passed since the last time.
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

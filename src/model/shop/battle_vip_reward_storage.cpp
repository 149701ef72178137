#include "model/shop/battle_vip_reward_storage.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "model/player/player.h"

namespace kestrova::model {

void BattleVipRewardStorage::Apply() {
    if (!reward_) return;
    const VipSubscriptionData reward = *std::exchange(reward_, std::nullopt);
    // The player may have bought a longer subscription in the meantime
    const VipSubscription& own = player_.VipSubscription();
    const bool hasMore = own.Timer().RemainingTime() > reward.Timer->RemainingTime();
    player_.SetAndUpdateVipSubscriptionFromReward(
        hasMore ? VipSubscriptionData{own.SubscriptionID(), New(own.Timer())} : reward);
    AnalyticLogger::LogVipSubscription(GameConfigProvider().GetVipSudscriptionDuration(reward.Id),
                                       AnalyticLogger::VipSubscriptionActivationSource::battleReward);
}

}  // namespace kestrova::model

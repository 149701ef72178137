#include "model/shop/vip_subscription.h"

#include "configuration/game_config_provider.h"
#include "foundation/server_time.h"

namespace kestrova::model {

VipSubscription::VipSubscription(const VipSubscriptionData& data)
    : Runnable(data.Timer), id_(data.Id), expirationDate_(ServerTime::UtcNow() + TimeRemaining()) {}

int VipSubscription::ExtraGymCapacity() const {
    return IsActive() ? GameConfigProvider().GetVipSubscriptionGymExtraCapacity(id_) : 0;
}
bool VipSubscription::IsAutoBattleAvailable() const {
    return IsActive() && GameConfigProvider().GetVipSubscriptionAutoBattleAvailability(id_);
}
void VipSubscription::CompleteProcess() {
    Runnable::CompleteProcess();
    if (!id_.empty()) Expired.Raise();
}

}  // namespace kestrova::model

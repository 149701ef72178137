#pragma once

#include "foundation/timers/runnable.h"
#include "records/shop_data.h"

namespace kestrova::model {

/// The player's VIP subscription. Its id is empty if he has none.
class VipSubscription : public Runnable {
public:
    VipSubscription() : Runnable(New<QuickTimer>()) {}
    explicit VipSubscription(const VipSubscriptionData& data);

    Event<> Expired;

    const std::string& SubscriptionID() const { return id_; }
    DateTime ExpirationDate() const { return expirationDate_; }  // by the server's clock
    bool IsActive() const { return !id_.empty() && IsInProgress(); }
    int ExtraGymCapacity() const;
    bool IsAutoBattleAvailable() const;

protected:
    void CompleteProcess() override;

private:
    std::string id_;
    DateTime expirationDate_;
};

}  // namespace kestrova::model

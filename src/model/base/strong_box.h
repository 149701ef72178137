#pragma once

#include "foundation/device_clock.h"
#include "model/pending.h"

namespace kestrova::networking {
class MilitaryBaseComponent;
}

namespace kestrova::model {

class MilitaryBase;
class PlayerResources;

/// The cash machine of the headquarters: it prints at a steady rate until it is full.
class StrongBox {
public:
    static constexpr double MIN_CAPACITY_TO_GIVE = 5;

    StrongBox(networking::MilitaryBaseComponent& component, PlayerResources& resources,
              const MilitaryBase& base)
        : component_(component), resources_(resources), base_(base) {}

    Event<> Collected;  // at once, and again when the server has counted

    double Capacity() const;
    double DayIncomeCash() const;  // the yardstick of many prices
    double CurrentCashAmount() const;
    bool HasMoney() const { return CurrentCashAmount() >= MIN_CAPACITY_TO_GIVE; }
    DateTime LastCollect() const { return lastCollect_; }
    int GetCashInGold(int cash) const;

    void UpdateCollectTime(DateTime lastCollect) {
        lastCollect_ = lastCollect;
        pending_.ApplyTo(lastCollect_);
    }
    void Collect();

private:
    networking::MilitaryBaseComponent& component_;
    PlayerResources& resources_;
    const MilitaryBase& base_;
    DateTime lastCollect_ = UtcNow();
    PendingChanges<DateTime> pending_;
    Connection answers_;
};

}  // namespace kestrova::model

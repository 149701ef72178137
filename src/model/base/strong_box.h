#pragma once

#include "foundation/device_clock.h"
#include "model/pending.h"

namespace kestrova::networking {
class MilitaryBaseComponent;
}

namespace kestrova::model {

class MilitaryBase;
class PlayerResources;

/// The cash machine in the headquarters. It produces cash at a constant rate until it is full.
class StrongBox {
public:
    static constexpr double MIN_CAPACITY_TO_GIVE = 5;

    StrongBox(networking::MilitaryBaseComponent& component, PlayerResources& resources,
              const MilitaryBase& base)
        : component_(component), resources_(resources), base_(base) {}

    Event<> Collected;  // raised immediately, and again after the server's answer

    double Capacity() const;
    double DayIncomeCash() const;  // many prices of the shop depend on this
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

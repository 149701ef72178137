#pragma once

#include "model/shop/chest_provider.h"

namespace kestrova::networking {
class ChestComponent;
}

namespace kestrova::model {

class Inventory;

/// The providers in the shop from which the player can get chests.
class ChestProgress {
public:
    ChestProgress(networking::ChestComponent& component, PlayerResources& resources, Inventory& inventory)
        : component_(component), resources_(resources), inventory_(inventory) {}

    Event<> Updated;
    Event<> SupplySucceeded;

    const std::vector<ChestProvider>& Providers() const { return providers_; }
    void UpdateData(const ChestProvidersData& data);
    bool SupplyChests(const std::string& providerId);  // returns false if the request queue is full

private:
    networking::ChestComponent& component_;
    PlayerResources& resources_;
    Inventory& inventory_;
    std::vector<ChestProvider> providers_;
    Connection answers_;
};

}  // namespace kestrova::model

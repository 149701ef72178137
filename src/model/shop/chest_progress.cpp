#include "model/shop/chest_progress.h"

#include "model/ask.h"
#include "model/player/player_resources.h"
#include "model/shop/inventory.h"
#include "networking/components/shop_component.h"

namespace kestrova::model {

void ChestProgress::UpdateData(const ChestProvidersData& data) {
    providers_.clear();
    for (const AnyChestProviderData& provider : data) providers_.emplace_back(provider, resources_);
    Updated.Raise();
}

bool ChestProgress::SupplyChests(const std::string& providerId) {
    return bool(
        Ask(answers_, component_.SupplyChests(providerId), [this](const ChestSuppliedEventArgs& answer) {
            inventory_.UpdateData(answer.InventoryData);
            resources_.SetResources(answer);
            UpdateData(answer.ChestProviders);
            SupplySucceeded.Raise();
        }));
}

}  // namespace kestrova::model

#pragma once

#include "foundation/game/player_resource.h"
#include "records/player_resources_event_args.h"

#include <string>

namespace kestrova::platform {
struct StoreTransaction;
}

/// Analytics of purchases. Call LogPackage and LogTopUp before the server's answer is applied to the player's
/// resources.
namespace kestrova::shop::PurchaseAnalytics {

void LogPackage(ResourceType resource, const std::string& name,
                const model::PlayerResourcesEventArgs& answer);
void LogTopUp(const model::PlayerResourcesEventArgs& answer);
void LogDelivery(const platform::StoreTransaction& transaction);

}  // namespace kestrova::shop::PurchaseAnalytics

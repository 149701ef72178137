#pragma once

#include "foundation/game/player_resource.h"
#include "records/player_resources_event_args.h"

#include <string>

/// What is told of gold that becomes something else. Ask before the answer is applied.
namespace kestrova::shop::PurchaseAnalytics {

void LogPackage(ResourceType resource, const std::string& name,
                const model::PlayerResourcesEventArgs& answer);
void LogTopUp(const model::PlayerResourcesEventArgs& answer);

}  // namespace kestrova::shop::PurchaseAnalytics

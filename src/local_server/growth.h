#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

/// What each soldier class gains with a level, by the rules of this document.
Growth GrowthOf(const configuration::ClientConfig& document, const GameConfigProvider& rules);

/// Stores the present class values in the player's profile, as the base of his soldiers' parameters.
void StoreClassGrowth(Call& call);

/// If the document's class values have changed, adapts the player's soldiers, so that they are as good as new recruits.
void AdaptToClassChanges(Call& call);

}  // namespace kestrova::local_server

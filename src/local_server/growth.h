#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

/// What the document's classes gain with each level now.
Growth GrowthOf(const configuration::ClientConfig& document, const GameConfigProvider& rules);

/// Whoever joins from now on is as good as the document's classes are now.
void RememberGrowth(Call& call);

/// Whoever joined before his class was changed is as good as a recruit of today.
void FollowClasses(Call& call);

}  // namespace kestrova::local_server

#pragma once

#include "analytics/analytic_logger.h"

namespace kestrova::model {

class Player;

/// What the analytics services are told of the player.
AnalyticLogger::PlayerFacts MakeAnalyticFacts(const Player& player);

}  // namespace kestrova::model

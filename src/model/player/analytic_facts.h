#pragma once

#include "analytics/analytic_logger.h"

namespace kestrova::model {

class Player;

/// The facts about the player that are sent with analytics events.
AnalyticLogger::PlayerFacts MakeAnalyticFacts(const Player& player);

}  // namespace kestrova::model

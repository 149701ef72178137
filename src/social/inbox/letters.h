#pragma once

#include "ui/lists/list_row.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::social {

/// The lines of the inbox: first the social offers, then the letters. A letter's button answers it.
std::vector<ui::ListLine> GetLetters(model::Player& player);

/// The reward flies to the player's counters.
void Fly(const PlayerReward& reward, const glm::vec3& from);

}  // namespace kestrova::social

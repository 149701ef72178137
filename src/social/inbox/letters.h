#pragma once

#include "ui/lists/list_row.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::social {

/// What the inbox shows: a line for each letter, whose button answers it.
std::vector<ui::ListLine> GetLetters(model::Player& player);

}  // namespace kestrova::social

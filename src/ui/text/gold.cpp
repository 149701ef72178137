#include "ui/text/gold.h"

#include "foundation/asset_names.h"
#include "model/player/player.h"

namespace kestrova::ui {

std::string WithGoldMultiplier(const std::string& amount) {
    const std::string multiplier = model::ThePlayer().RevenueMultiplier.FormatedGoldMultiplier();
    return multiplier.empty()
               ? amount
               : amount + " " + Constants::ColorCodes::PURPLE + multiplier + Constants::ColorCodes::WHITE;
}

}  // namespace kestrova::ui

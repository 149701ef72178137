#pragma once

#include "foundation/game/chest_quality.h"
#include "foundation/game/player_resource.h"
#include "foundation/game/skill_name.h"
#include "foundation/game/soldier_class.h"

#include <string>
#include <string_view>

/// Which picture and name belong to a product. Store ids that nobody knows get the smallest one, and the log says so.
namespace kestrova::shop {

std::string GetPurchaseName(std::string_view productId);
std::string GetResourceIconName(std::string_view productId, ResourceType resource);
std::string GetBiggestResourceAmountIconName(ResourceType resource);
/// Of the largest product that the amount reaches. `dayIncomeCash` is what the player's strongbox earns in a day.
std::string GetFlooredProductPicture(ResourceType resource, int amount, int dayIncomeCash);
std::string GetMultiplierIconName(std::string_view productId);
std::string GetChestIconName(ChestQuality quality);  // what no shop sells has none: empty
std::string GetSoldierIcon(SoldierClass soldierClass);
std::string GetSkillIcon(SkillName skill);

}  // namespace kestrova::shop

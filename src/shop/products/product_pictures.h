#pragma once

#include "foundation/game/chest_quality.h"
#include "foundation/game/player_resource.h"
#include "foundation/game/skill_name.h"
#include "foundation/game/soldier_class.h"

#include <string>
#include <string_view>

/// Sprites and names of products. An unknown product id gets a default picture, and a warning is logged.
namespace kestrova::shop {

std::string GetPurchaseName(std::string_view productId);
std::string GetResourceIconName(std::string_view productId, ResourceType resource);
std::string GetBiggestResourceAmountIconName(ResourceType resource);
/// The picture of the largest product that contains no more than `amount`. `dayIncomeCash`: what the player's strongbox
/// earns in a day.
std::string GetFlooredProductPicture(ResourceType resource, int amount, int dayIncomeCash);
std::string GetMultiplierIconName(std::string_view productId);
std::string GetChestIconName(ChestQuality quality);  // empty for chests that aren't sold
std::string GetSoldierIcon(SoldierClass soldierClass);
std::string GetSkillIcon(SkillName skill);

}  // namespace kestrova::shop

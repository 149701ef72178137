#pragma once

#include "foundation/game/battle_location.h"
#include "foundation/game/chest_quality.h"
#include "foundation/game/mission_type.h"
#include "foundation/game/price.h"
#include "foundation/game/reward_utils.h"
#include "foundation/game/scene_name.h"
#include "foundation/game/skill_name.h"
#include "foundation/game/soldier.h"
#include "foundation/game/soldier_class.h"

#include <string>

namespace kestrova {

// Conversions between enumerations. They throw ArgumentError if the other enumeration has no corresponding value.

MissionType ToMissionType(BattleType type);  // raids and revenges are both Pvp

PriceType ToPriceType(ResourceType resource);
ResourceType ToResourceType(PriceType price);
ResourceType ToResourceType(PlayerRewardComponent component);

SceneName ToScene(BattleLocationName location);
BattleLocationName ToBattleLocationName(SceneName scene);
bool IsMultiwaveBattle(SceneName scene);

constexpr int GetStarsCount(SoldierGrade grade) { return int(grade) + 1; }
/// The sort key of a class in lists of soldiers: snipers first, unknown classes last.
int GetSoldierClassOrder(SoldierClass soldierClass);
SoldierClass GetBaseClass(SoldierClass soldierClass);  // Scout for ScoutGirl, other classes as they are
std::string GetIconName(SoldierClass soldierClass);    // empty for enemies

/// Whether the skill harms enemies.
bool IsOffensive(SkillName skill);

}  // namespace kestrova

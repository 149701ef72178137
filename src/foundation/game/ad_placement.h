#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// The places where the player can watch a video for a reward. Ad networks and analytics use these names.
ENUM(AdPlacement, GoldInShop, CashInShop, StarsInShop, XPInShop, ExtraGoldPopup, ExtraCashPopup,
     ExtraStarsPopup, ExtraXPPopup, TrainingSpeedUp, HealingSpeedUp, RecruitsRefresh, VIPInShop,
     InBattleConsumable, BattleRewardBonus, GradeUpSoldier, GradeUpSkill, ForcedAdAfterBattle)

}  // namespace kestrova

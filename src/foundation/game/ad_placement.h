#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// Where in the game a video can be watched for a reward. Advertisers and analytics know the names.
ENUM(AdPlacement, GoldInShop, CashInShop, StarsInShop, XPInShop, ExtraGoldPopup, ExtraCashPopup,
     ExtraStarsPopup, ExtraXPPopup, TrainingSpeedUp, HealingSpeedUp, RecruitsRefresh, VIPInShop,
     InBattleConsumable, BattleRewardBonus, GradeUpSoldier, GradeUpSkill, ForcedAdAfterBattle)

}  // namespace kestrova

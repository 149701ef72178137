#pragma once

#include "foundation/enum.h"

namespace kestrova::AnalyticLogger {

// Values of event parameters. They are sent as their names.
ENUM(CoinsSpentReason, Stars, Cash, ExtraStars, ExtraCash, RescanRecruits, HealingSpeedup, TrainingSpeedup,
     AirStrikeRefresh, ReanimationRefresh, HealingRefresh, VipPurchase, ArsenalExtraSlots, ArmyRename, Chest,
     ChestPack, TrainingReset)
ENUM(StarsSpentReason, SkillAdd, SkillLevelUp, Chest, ChestPack)
ENUM(CashSpentReason, Recruit, UpgradePurchase, Training)
ENUM(CoinsIncomeType, InApp, Video, Defence, MissionReward, VipCampaignReward, Chest, SocialConnect,
     JoinCommunity, IngameTimeReward)
ENUM(StarsIncomeType, Purchase, ExtraStars, FriendHelp, MissionReward, VipCampaignReward, Chest, SkillSold,
     IngameTimeReward)
ENUM(CashIncomeType, Purchase, ExtraCash, MissionReward, VipCampaignReward, Chest, CashMachine,
     IngameTimeReward)

// The source of income or the purpose of an expense.
ENUM(CurrencySourceItemId, Video, Defence, MissionReward, VipCampaignReward, SocialConnect, JoinCommunity,
     HealingSpeedup, TrainingSpeedup, TrainingReset, AirStrikeRefresh, HealingRefresh, ReanimationRefresh,
     RescanRecruits, Hero, ExtraCash, ExtraStars, ArsenalExtraSlots, ArmyRename, SkillSold, SkillAdd,
     SkillLevelUp, Recruit, Training, LadderReward, CashMachine, FriendHelp, SupplyPackAustria,
     ExtraSoldierExperience, TrooperLevelUp, SoldierGradeUp, EvolutionSpeedup, AdRewardCash, AdRewardGold,
     AdRewardStars, AdRewardSoldierExperience, SkillGradeUp, SkillEvolutionSpeedUp)
ENUM(CurrencySourceCategory, InApp, Video, Defence, BattleReward, Social, Trooper, Refresh, Recruits,
     VipPurchase, Cash, Stars, Chest, Special, BaseUpgrades, PurchaseForGold, CashMachine, Training, Inbox,
     Skill, SoldierExperience, TrooperLevelUp)
ENUM(Screen, ShopResources, BattleLogs, EndOfBattle, Settings, TrooperDetails, TrooperList, Battle, Recruits,
     RecruitsDetails, ShopPowerups, ExtraCash, ExtraStars, ShopChest, SupplyPackAustria, CraftingTable,
     ShopUpgrades, Base, Inbox, Arsenal, Unknown, ExtraSoldierExperience, LevelUp, GradeUp, SkillInfo)

ENUM(SpeedupType, Healing, Training)
ENUM(TrooperTrainingEndType, speedup_ads, hard_currency, time)
ENUM(RenameType, Free, Paid)
ENUM(ReplaySource, AfterAttack, BattleReports)
ENUM(LeaderboardTab, MyRank, Global, Local, Friends)
ENUM(OfferName, StarterPack, OfficerPack, RegularSupport, ContentOffer, ResourceOffer, LegendaryPack)
ENUM(VipSubscriptionActivationSource, shop, chest, battleReward)
ENUM(IngameTimeRewardName, soft, hard_currency, chest, bonus, experience, stars)

}  // namespace kestrova::AnalyticLogger

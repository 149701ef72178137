#pragma once

#include "foundation/date_time.h"
#include "foundation/enum.h"
#include "foundation/json/record.h"

#include <string>

namespace kestrova::networking {

/// The server's reasons for refusing a request. Two of the numbers have two names, because their meaning depends on the
/// request.
ENUM(ApiErrorCode, InternalServerError, RequestNotAuthorized = 10, BattleNotFound = 30, OpponentNotFound = 40,
     OpponentHasShield, CannotRerollOpponent, PlayerNotFound = 50, SocialAccountSkipOrRelink = 52,
     InvalidSocialCredentials, SocialAccountSwitchOrRelink, CannotDisconnectSocialAccount,
     SocialAccountRelinkLimitExceeded, SoldierNotFound = 60, CannotRestoreDeletedSoldier, NotEnoughMoney = 70,
     ProductNotFound = 80, InvalidSlotIndex = 85, CannotBuySkill, CannotSellSkill, MissionNotFound = 90,
     CannotUpgradeRoomImprovement = 93, InvalidRegisterRequestDTO = 100, InvalidRegisterRequestSignature,
     InvalidLoginRequestDTO, InvalidLoginRequestSignature, InvalidClientVersion, DeviceAlreadyExist = 111,
     SocialAccountAlreadyExist, InvalidSocialConnectRequestDTO, CannotJoinGroup, CannotRename,
     CannotApplyAdReward, CannotLevelUpSoldier, CannotGradeUpSoldier, CannotSellSoldier = 120,
     CannotAddToFightingSquad, CannotRemoveFromFightingSquad, CannotCompleteHealing, CannotGenerateRookies,
     CannotStartTraining, CannotCompleteTraining, CannotBuyVipSubscription, CannotOpenChest,
     CannotResetTrainings, CannotUseFreeTraining, CannotSupplyChests, CannotRecruitRookie = 133,
     CannotStartGradeUpSoldier, CannotStartGradeUpSkill, CannotCompleteEvolution,
     CannotCollectDefenseReward = 144, CannotTakeRevenge, OnlyCombatantCanReplay = 147, FarmNotFound,
     BossNotFound, CannotInitiateBattle, CannotContinueBattle, CannotLeaveBattle, CannotUseFriendSoldierHelp,
     CannotHealBattleSoldier, CannotResurrectBattleSoldier, CannotSetDefaultTargets, CannotSetAirStrike = 158,
     CannotResetAirStrike, SkillSlotsCollectionInvalid, SkillsServerClientMismatch,
     InvalidPaymentReceipt = 170, PaymentTransactionExists, PaymentTransactionUnconfirmed,
     CannotRefillBattleHealings = 182, CannotRefillBattleResurrections, CannotRefillBattleAirStrikes,
     InvalidSoldierIdsCollection, FriendArmyNotFound = 190, NotificationNotFound = 200,
     NotificationAlreadyCollected, CannotUpSkillGrade = 209, CannotUpSkillLevel = 212,
     CannotReturnLeaderboard, CannotUnlockArsenalExtraSlots, CannotCollectArsenalTemporarySkill,
     CannotUpdateTutorialProgress, CannotCollectVipCampaignStageReward, CannotCollectCampaignStageReward,
     CannotUpdateContextTutorialProgress = 217, CannotCollectIngameTimeReward = 218,
     PlayerSocialCredentialsNotBinded, PlayerRedirectToAnotherServer)

/// The members that are part of every successful answer of the game server.
struct Envelope {
    RECORD(Envelope)
    FIELD(DateTime, ServerTime)
    FIELD(bool, HasNewOffers)
};

/// The body of an answer that refuses a request.
struct ResponseError {
    RECORD(ResponseError)
    FIELD(ApiErrorCode, Code)
    FIELD(std::string, Message)
    // Set if the device and the social network belong to different accounts.
    FIELD(std::string, DeviceArmyName)
    FIELD(std::string, SocialAccountArmyName)
};

}  // namespace kestrova::networking

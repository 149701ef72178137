#pragma once

#include "foundation/decimal.h"
#include "networking/dto/mission_dto.h"
#include "networking/dto/shop_dto.h"
#include "networking/dto/social_dto.h"

#include <optional>

namespace kestrova::networking {

// Records for the player's whole state.

struct BattlesStatsDTO {
    RECORD(BattlesStatsDTO)
    FIELD(int, AttacksCount)
    FIELD(int, BattlesWon)
    FIELD(int, PvPWon)
    FIELD(int, PvPLost)
};

/// The state of a battle between two waves, when the server waits for the player's decisions.
struct BattlePreparingStateDTO {
    RECORD(BattlePreparingStateDTO)
    FIELD(kestrova::BattleType, BattleType)
    FIELD(BattleLocationBack, LocationBack)
    FIELD(Ref<kestrova::BattleInfo>, BattleInfo)
    FIELD(std::string, MissionId)
    FIELD(int, WaveIndex)
    FIELD(int, WavesCount)
    FIELD(PlayerReward, CurrentReward)
    FIELD(Ref<QuickTimer>, PreparingTimer)
};
struct DailyBossBattlePreparingStateDTO : BattlePreparingStateDTO {
    RECORD(DailyBossBattlePreparingStateDTO, BattlePreparingStateDTO)
    FIELD(std::string, DailyBossId)
};

struct PlayerDTO {
    RECORD(PlayerDTO)
    FIELD(std::string, Id)
    FIELD(std::string, Name)
    FIELD(std::string, AuthToken)
    FIELD(Ref<kestrova::Money>, Money)
    FIELD(int, SkillPoints)
    FIELD(int, SoldierXP)
    FIELD(int, GameRating)
    FIELD(Ref<ArmyDTO>, Army)
    FIELD(Ref<ArsenalDTO>, Arsenal)
    FIELD(Ref<StrongBoxDTO>, StrongBox)
    FIELD(Ref<RecruitingFieldDTO>, RecruitingField)
    FIELD(Ref<MilitaryBaseDTO>, MilitaryBase)
    FIELD(Ref<CampaignProgressDTO>, CampaignProgress)
    FIELD(Ref<FarmProgressDTO>, FarmProgress)
    FIELD(Ref<BossProgressDTO>, BossProgress)
    FIELD(Ref<DailyBossProgressDTO>, DailyBossProgress)
    FIELD(Ref<LadderProgressDTO>, LadderProgress)
    FIELD(Ref<VipCampaignProgressDTO>, VipCampaignProgress)
    FIELD(Ref<RaidProgressDTO>, RaidProgress)
    FIELD(Ref<BattlePreparingStateDTO>, BattlePreparingState)  // null if no battle is in progress
    FIELD(std::string, Country)
    FIELD(Ref<BattlesStatsDTO>, BattlesStats)
    FIELD(int, RenamesCount)
    FIELD(std::string, Group)
    FIELD(DateTime, RegistrationDate)
    FIELD(int, IAPCount)
    FIELD(Decimal, IAPTotalUSD)
    FIELD(double, GoldMultiplier, 1)
    FIELD(bool, IsRatedUs)
    FIELD(std::optional<std::vector<std::string>>, TutorialProgress)
    FIELD(std::vector<std::string>, ContextTutorialProgress)
    FIELD(Ref<SocialConnectionsDTO>, SocialConnections)
    FIELD(Ref<VipSubscriptionDTO>, VipSubscription)  // null if the player has no subscription
    FIELD(Ref<AdRewardsDTO>, AdRewards)
    FIELD(Ref<InventoryDTO>, Inventory)
    FIELD(Ref<ChestProgressDTO>, ChestProgress)
    FIELD(Ref<SupplyPackProgressDTO>, SupplyPackProgress)
    FIELD(Ref<OfferProgressDTO>, OfferProgress)
    FIELD(Ref<PromotedPacksStateDTO>, PromotedPacks)
    FIELD(bool, IsTestMode)
    FIELD(bool, IsAnalyticsDisabled)
    FIELD(bool, IsCrossPromoAdActive)
    FIELD(bool, IsGDPRAccepted)
    FIELD(bool, ShouldBeAskedForReset)
    FIELD(Ref<IngameTimeProgressDTO>, IngameTimeProgress)
};
/// A player with the parts that every player has, all empty. The client can't log in without them.
Ref<PlayerDTO> MakePlayerWithAllParts();
bool HasAllParts(const PlayerDTO& player);

/// The result of one wave of a battle.
struct PlayerBattleDTO {
    RECORD(PlayerBattleDTO)
    FIELD(std::string, Id)
    FIELD(Ref<PlayerDTO>, Player)
    FIELD(Ref<kestrova::SimulationInfo>, SimulationInfo)
    FIELD(kestrova::Camp, Camp)
    FIELD(PlayerReward, Reward)  // for this wave
    FIELD(PlayerReward, TotalReward)
    FIELD(std::optional<TauntName>, Taunt)
    FIELD(BattleLocationBack, LocationBack)
    FIELD(int, InboxNotifications)
    FIELD(int, SocialInboxNotifications)
};
struct ContinueBattleRequestDTO {
    RECORD(ContinueBattleRequestDTO)
    FIELD((std::vector<std::pair<int, int>>), DefaultTargets)  // pairs of soldier ids: attacker and target
};

}  // namespace kestrova::networking

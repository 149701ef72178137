#include "networking/mapping/entities_dto_mapper.h"

namespace kestrova::networking {

std::optional<model::SocialConnectionData> ToEntity(const Ref<SocialConnectionDTO>& dto) {
    if (!dto) return {};
    return model::SocialConnectionData{.JoinedGroups = dto->Groups, .PlayerSocialId = dto->InternalId};
}

model::SocialConnectionsData ToEntity(const SocialConnectionsDTO& dto) {
    return {.Vk = ToEntity(dto.Vk),
            .Facebook = ToEntity(dto.Facebook),
            .GameCenter = ToEntity(dto.GameCenter),
            .GooglePlay = ToEntity(dto.Google),
            .AppleSignIn = ToEntity(dto.Apple)};
}

std::vector<model::PlayerStats> ToEntities(const std::vector<Ref<PlayerStatsDTO>>& dtos) {
    std::vector<model::PlayerStats> stats;
    for (const auto& dto : dtos)
        stats.push_back({.PlayerGameId = Need(dto).PlayerId,
                         .PlayerName = dto->PlayerName,
                         .PlayerSocialIdentity = {dto->VkId, dto->FacebookId, dto->GameCenterId,
                                                  dto->GoogleId, dto->AppleId},
                         .BattlesWon = dto->BattlesWon,
                         .CampaignMissionId = dto->CampaignMissionId,
                         .Country = dto->Country,
                         .GameRating = dto->GameRating});
    return stats;
}

model::FriendSoldierHelpData ToEntity(const FriendSoldierHelpDTO& dto) {
    return {.SoldierData = ToEntity(Need(dto.FriendSoldier)),
            .FriendGameId = dto.FriendId,
            .FriendSocialIdentity = {dto.FriendVkId, dto.FriendFacebookId, dto.FriendGameCenterId,
                                     dto.FriendGoogleId, dto.FriendAppleId}};
}

model::FriendSoldiersData ToEntity(const FriendSoldiersDTO& dto) {
    model::FriendSoldiersData data;
    for (const auto& soldier : dto.Soldiers) data.Soldiers.push_back(ToEntity(Need(soldier)));
    return data;
}

std::optional<model::AnyInboxItemData> ToEntity(const Ref<NotificationDTO>& dto) {
    if (!dto) return {};
    const model::InboxItemData item{dto->Id};
    if (const auto help = dto.As<FriendSoldierHelpNotificationDTO>())
        return model::FriendHelpInboxItemData{
            item,
            {help->ConsumerVkId, help->ConsumerFacebookId, help->ConsumerGameCenterId, help->ConsumerGoogleId,
             help->ConsumerAppleId},
            help->ConsumerGameRating,
            help->SkillPointsReward};
    if (const auto ladder = dto.As<LadderResultNotificationDTO>())
        return model::LadderResultInboxItemData{item,
                                                ladder->LadderLevel,
                                                ladder->LadderName,
                                                ladder->LadderPosition,
                                                ladder->AwardedGroupIndex,
                                                ladder->LadderReward,
                                                ladder->LadderFinishedAt};
    if (const auto text = dto.As<TextNotificationDTO>())
        return model::TextMessageInboxItemData{item, text->LocalizedText, text->LocalizedUrls};
    if (const auto part = dto.As<SupplyPackPartNotificationDTO>())
        return model::SupplyPackPartInboxItemData{item, part->PackName, part->PartsCount, part->PartNumber,
                                                  part->PartReward};
    if (dto.As<VipCampaignStageUnlockedNotificationDTO>())
        return model::VipCampaignStageUnlockedInboxData{item};
    if (dto.As<VipCampaignAutoCollectedRewardNotificationDTO>())
        return model::VipCampaignAutoCollectedRewardInboxItemData{item};
    if (dto.As<GirlCharactersUnlockedNotificationDTO>())
        return model::GirlCharactersUnlockedInboxItemData{item};
    if (dto.As<GrantVipSubscriptionNotificationDTO>()) return model::GrantVipSubscriptionInboxItemData{item};
    return {};
}

static void FillState(model::PlayerProfileData& data, const PlayerDTO& dto) {
    data.Id = dto.Id;
    data.Name = dto.Name;
    data.RenamesCount = dto.RenamesCount;
    data.Money = Need(dto.Money);
    data.SkillPoints = dto.SkillPoints;
    data.SoldierExperience = dto.SoldierXP;
    data.GameRating = dto.GameRating;
    const BattlesStatsDTO& battles = Need(dto.BattlesStats);
    data.AttacksCount = battles.AttacksCount;
    data.BattlesWon = battles.BattlesWon;
    data.PvPWon = battles.PvPWon;
    data.PvPLost = battles.PvPLost;
    data.Group = dto.Group;
    data.TutorialProgress = dto.TutorialProgress;
    data.ContextTutorialProgress = dto.ContextTutorialProgress;
    data.RegistrationDate = dto.RegistrationDate;
    data.Country = dto.Country;
    data.IsRatedUs = dto.IsRatedUs;
    data.IsTestMode = dto.IsTestMode;
    data.IsAnalyticsDisabled = dto.IsAnalyticsDisabled;
    data.IsGDPRAccepted = dto.IsGDPRAccepted;
    data.ShouldBeAskedForReset = dto.ShouldBeAskedForReset;
}

static void FillArmyAndBase(model::PlayerProfileData& data, const PlayerDTO& dto) {
    Need(dto.Arsenal);
    data.ArmyData = ToEntity(Need(dto.Army));
    data.ArmyData.Arsenal = ToEntity(dto.Arsenal);
    data.ArmyData.SkillTemporaryItems = ToTemporarySkills(dto.Arsenal);
    data.TrainingFieldData = ToEntity(Need(dto.RecruitingField));
    data.MilitaryBaseData = ToEntity(Need(dto.MilitaryBase));
    data.StrongBoxLastCollect = Need(dto.StrongBox).LastCollect;
}

static void FillMissions(model::PlayerProfileData& data, const PlayerDTO& dto) {
    data.BattlePreparingStateData = ToEntity(dto.BattlePreparingState);
    data.CampaignProgressData = ToEntity(Need(dto.CampaignProgress));
    Need(Need(dto.FarmProgress).Timer);
    data.FarmProgressData = {.Timer = dto.FarmProgress->Timer};
    data.BossProgressData = {.AttacksWonCounter = Need(dto.BossProgress).AttacksWonCounter};
    Need(dto.LadderProgress);
    data.VipCampaignProgressData = ToEntity(Need(dto.VipCampaignProgress));
    data.DailyBossProgressData = ToEntity(Need(dto.DailyBossProgress));
    data.RaidProgressData = ToEntity(Need(dto.RaidProgress));
}

static void FillShop(model::PlayerProfileData& data, const PlayerDTO& dto) {
    data.IAPCount = dto.IAPCount;
    data.IAPTotalUSD = dto.IAPTotalUSD;
    data.GoldMultiplier = dto.GoldMultiplier;
    data.SupplyPackProgressData = ToEntity(Need(dto.SupplyPackProgress));
    data.VipSubscriptionData = ToEntity(dto.VipSubscription);
    data.AdRewards = ToEntity(Need(dto.AdRewards));
    data.Inventory = ToEntity(Need(dto.Inventory));
    data.ChestProvidersData = ToEntity(Need(dto.ChestProgress));
    const PromotedPacksStateDTO& packs = Need(dto.PromotedPacks);
    data.IsStartedPackPurchased = packs.IsStarterPackPurchased;
    data.IsSupplyPackAustriaPurchased = packs.IsSupplyPackAustriaPurchased;
    data.IsSarnethAdvertAvailable = dto.IsCrossPromoAdActive;
    data.Offers = ToEntity(Need(dto.OfferProgress));
    data.IngameTimeProgressData = ToEntity(Need(dto.IngameTimeProgress));
}

model::PlayerProfile ToEntity(const PlayerDTO& dto) {
    auto data = std::make_shared<model::PlayerProfileData>();
    FillState(*data, dto);
    FillArmyAndBase(*data, dto);
    FillMissions(*data, dto);
    FillShop(*data, dto);
    data->SocialConnectionsData = ToEntity(Need(dto.SocialConnections));
    return data;
}

}  // namespace kestrova::networking

#include "foundation/server_time.h"
#include "networking/mapping/entities_dto_mapper.h"

namespace kestrova::networking {

model::TrainingFieldData ToEntity(const RecruitingFieldDTO& dto) {
    Need(dto.Timer);
    return {
        .Rookies = dto.Rookies, .Timer = dto.Timer, .FreeRookiesGenerationAttempts = dto.FreeGenerationsLeft};
}

model::MilitaryBaseData ToEntity(const MilitaryBaseDTO& dto) {
    model::MilitaryBaseData data;
    for (const RoomDTO& room : dto.Rooms) {
        if (room.Improvements.empty()) ThrowMissing(RoomImprovementDTO::RecordName);
        model::RoomData& added = data.Rooms.emplace_back(room.Name);
        for (const RoomImprovementDTO& each : room.Improvements) {
            for (const auto& earlier : added.Improvements)
                if (earlier.Name == each.Name)
                    throw ArgumentError("An item with the same key has already been added.", "key");
            added.Improvements.push_back({each.Name, each.Level});
        }
    }
    return data;
}

model::InventoryData ToEntity(const InventoryDTO& dto) {
    model::InventoryData data;
    for (const auto& item : dto.SlotItems) {
        const Ref<ChestSlotItemDTO> chest = item.As<ChestSlotItemDTO>();
        if (!chest) throw NotImplementedError("The inventory item type is not supported.");
        data.SlotItems.push_back({chest->SlotIndex, chest->ItemsCount, chest->ChestQuality});
    }
    return data;
}

static model::AnyChestProviderData ToEntity(const Ref<ChestProviderDTO>& dto) {
    const model::ChestProviderData provider{Need(dto).Id};
    if (const auto daily = dto.As<DailyLimitedFreeChestProviderDTO>())
        return model::DailyLimitedFreeChestProviderData{{provider, daily->LastFreeCollectedAt},
                                                        daily->FreeCollectedToday};
    if (const auto free = dto.As<LimitedFreeChestProviderDTO>())
        return model::LimitedFreeChestProviderData{provider, free->LastFreeCollectedAt};
    if (const auto paid = dto.As<LimitedPaidChestProviderDTO>())
        return model::LimitedPaidChestProviderData{provider, paid->LastPurchasedAt};
    return provider;
}
model::ChestProvidersData ToEntity(const ChestProgressDTO& dto) {
    model::ChestProvidersData data;
    for (const auto& provider : dto.ChestProviders) data.push_back(ToEntity(provider));
    return data;
}

model::SupplyPackProgressData ToEntity(const SupplyPackProgressDTO& dto) {
    model::SupplyPackProgressData data;
    for (const auto& pack : dto.SupplyPacks)
        if (pack) data.SupplyPacks.push_back({pack->Id, pack->Name, pack->ActivatedAt});
    return data;
}

model::OffersCollectionData ToEntity(const OfferProgressDTO& dto) {
    model::OffersCollectionData data;
    for (const auto& offer : dto.Offers)
        data.Offers.push_back({.Id = Need(offer).Id,
                               .PackId = offer->PackId,
                               .BannerIcon = offer->BannerIcon,
                               .ProductIcon = offer->ProductIcon,
                               .Type = offer->Type,
                               .Reward = offer->Reward,
                               .Timer = SimpleTimer::Create(offer->RemainingTime)});
    if (dto.WaitingNextOffersAt != DateTime{}) {
        const DateTime now = ServerTime::UtcNow();
        data.WaitingNextOffersAt = SimpleTimer(ServerTime::UtcNow, now, dto.WaitingNextOffersAt - now);
    }
    return data;
}

std::optional<model::VipSubscriptionData> ToEntity(const Ref<VipSubscriptionDTO>& dto) {
    if (!dto) return {};
    Need(dto->Timer);
    return model::VipSubscriptionData{dto->Id, dto->Timer};
}

model::AdRewardsData ToEntity(const AdRewardsDTO& dto) {
    model::AdRewardsData data{.AvailableAdTickets = dto.AvailableAdTickets};
    for (const auto& reward : dto.Rewards) {
        model::AdRewardData& added = data.AdRewardDatas.emplace_back(Need(reward).Name, reward->Advance);
        if (const auto bonus = reward.As<BattleBonusAdRewardDTO>()) added.BonusReward = bonus->BonusReward;
        if (const auto consumable = reward.As<BattleConsumableAdRewardDTO>())
            added.AvailableRewards = consumable->AvailableRewards;
    }
    return data;
}

model::IngameTimeProgressData ToEntity(const IngameTimeProgressDTO& dto) {
    Need(dto.RenewalTimer);
    return {.OverallTime = dto.OverallTime,
            .TrackingInterval = dto.TrackingInterval,
            .CollectedRewards = dto.CollectedRewardIds,
            .RenewalTimer = dto.RenewalTimer,
            .PossibleRewards = dto.PossibleRewards};
}

}  // namespace kestrova::networking
